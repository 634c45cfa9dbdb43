// The notices in the speech bubble on the task bar of the home base: a squad is back, a buff is about to run out. The
// oldest is shown first, for two seconds. All go when the player enters or leaves his base.
//     if (const std::string text = PresentConditionManager::Instance().GetRecentSquadNoticeMessage(); !text.empty())
//     ...
#pragma once
#include <deque>
#include <string>

#include "core/TSingleton.h"

namespace game {

class PresentConditionManager final : public TSingleton<PresentConditionManager> {
public:
    enum class eState { Under_LV, Lock, Open };  // of the status board; UserBaseData::PresentConditionState
    enum class MessageType { SquadState, ItemBuff, TresureBuff };

    std::string GetRecentSquadNoticeMessage();  // empty for none
    void DeleteRecentMessage();
    void ClearSquadNotice() { m_notices.clear(); }
    void AddBuffNoticeMessage(MessageType type, const std::string& message);  // one of each type at a time

    // Shows the player the troop on the field map that brings his first hero.
    static void Goto_AchieveHeroFieldObject();

private:
    friend TSingleton;
    PresentConditionManager() = default;
    void TakeSquadNotices();

    struct NoticeMessage {
        MessageType type{};
        std::string message;
    };
    std::deque<NoticeMessage> m_notices;
};

}  // namespace game
