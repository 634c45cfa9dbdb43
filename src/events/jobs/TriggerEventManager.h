// Shows the player the small moments of the story that he has reached, each once, and asks for their rewards.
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

    // Takes in one that is to be shown, by a notice or a cutscene, perhaps as the way into a stage.
    void AddNoticeData(const TriggerEventObj& trigger, CompletedCallback completed = {},
                       StageType stage = StageType::Invalid);
    bool ContainNotice(const ObjID& trigger) const { return m_notices.contains(trigger); }  // still being shown
    GUI_BoxPackagePopup* ShowRewards(const ObjID& trigger);  // and asks for them once it closes; null: now
    void FinishiShowData(const ObjID& trigger);              // shown
    void RemoveNoticeData(const ObjID& trigger) { m_notices.erase(trigger); }

    // Those that the client watches for itself: after a district's battle or a mission. False: nothing follows.
    bool UpdateClientTriggerEvent(EnumMissionCategory category, std::uint64_t value, const CompletedCallback& completed,
                                  StageType stage);

private:
    HashSet<ObjID> m_notices;
};

}  // namespace game
