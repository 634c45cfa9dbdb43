// Shows the player the small story events (trigger events) that he has reached, each once, and asks the server for
// their rewards.
#pragma once
#include "core/ObjID.h"
#include "core/TSingleton.h"
#include "core/containers/HashSet.h"
#include "engine/Callable.h"
#include "events/ClientEvents.h"

namespace game {

class GUI_BoxPackagePopup;
struct TriggerEventObj;

class TriggerEventManager final : public TSingleton<TriggerEventManager> {
    friend TSingleton;
    TriggerEventManager() = default;

public:
    using CompletedCallback = engine::Callable<void(bool triggered)>;

    // Shows a trigger event by a notice or a cutscene. With `stage`, the cutscene leads into that stage.
    void AddNoticeData(const TriggerEventObj& trigger, CompletedCallback completed = {},
                       StageType stage = StageType::Invalid);
    bool ContainNotice(const ObjID& trigger) const { return m_notices.contains(trigger); }  // not shown to its end yet
    // Shows the rewards in a popup, and asks the server for them when it closes. Null: there is no popup, and they were
    // asked for at once.
    GUI_BoxPackagePopup* ShowRewards(const ObjID& trigger);
    void FinishiShowData(const ObjID& trigger);  // the event was shown: asks for its rewards
    void RemoveNoticeData(const ObjID& trigger) { m_notices.erase(trigger); }

    // Shows the trigger event for a district's battle or a mission, which the client detects itself. False: none.
    bool UpdateClientTriggerEvent(EnumMissionCategory category, std::uint64_t value, const CompletedCallback& completed,
                                  StageType stage);

private:
    HashSet<ObjID> m_notices;
};

}  // namespace game
