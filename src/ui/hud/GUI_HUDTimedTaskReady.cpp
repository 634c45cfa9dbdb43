/*
 * Shows a speech bubble in one of three forms, chosen by the parameter's type: a countdown to a
 * battle, a monster's line about a march, or a blinking note about a guild resource. OnRefreshed
 * places the bubble and starts the blinking or sets the line. Tick then updates the countdown and
 * closes the bubble when its march no longer fits. The blinking routine switches the root object
 * on and off, so it is stopped before another form uses that object and when the bubble closes.
 */
#include "ui/hud/GUI_HUDTimedTaskReady.h"

#include "core/time/TimeCheck.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_DTB_HUNTING_DIALOGUE.h"
#include "data/tables/CLIENT_GUILD_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/player/UserBaseData.h"

namespace game {

void GUI_HUDTimedTaskReady::OnBuilt() {
    TakeParam(m_param);
    Every(300ms, &GUI_HUDTimedTaskReady::Tick);
}
// A monster says something only while the march is on its way, or comes home.
bool GUI_HUDTimedTaskReady::IsSilent() const {
    const auto march = Field::FieldTaskContainer().GetData(m_param.id);
    return !march || !(march->IsGotoTarget() || march->IsCombackHome());
}
void GUI_HUDTimedTaskReady::OnRefreshed(const Param& param, bool) {
    if (!param) return;
    if (m_param.eUIType == UIType::EMPIRE_SUBTITLE && IsSilent()) return Close();
    const bool isSite = m_param.eUIType == UIType::GUILD_RESOURCE_DOUBLE;
    m_pRootObject->localPosition.y = isSite ? 60 : 110;
    // Starting the routine again would begin a new visible phase with each refresh and upset the
    // rhythm.
    if (isSite && m_blinking) return;  // it keeps blinking
    // An earlier blink may have left the root hidden.
    m_pRootObject->setActive(true);
    m_blinking.stop();
    if (isSite) m_blinking = run(Blink());
    if (m_param.eUIType == UIType::EMPIRE_SUBTITLE) m_lbl_talk->text = MonsterLine();
}

void GUI_HUDTimedTaskReady::Tick() {
    const auto march = Field::FieldTaskContainer().GetData(m_param.id);
    switch (m_param.eUIType) {
        case UIType::GUILD_RESOURCE_DOUBLE:
            // The blinking routine drives this form alone, and no march decides when it ends.
            return;
        case UIType::MONSTER_BATTLE_WAIT:
            if (!march || !march->IsReadyBattle()) return Close();
            // The end time may already have passed, so the rest is held at zero. 2900 milliseconds
            // show as 2.
            m_lbl_talk->text = std::to_string(std::max(Util::GetRemainedTime(march->EndTime).count(), 0L) / 1000);
            return;
        case UIType::EMPIRE_SUBTITLE:
            if (IsSilent()) Close();
            return;
        default:
            Close();
    }
}

std::string GUI_HUDTimedTaskReady::MonsterLine() const {
    using enum DTB_BATTLE_STATE;
    const auto march = Field::FieldTaskContainer().GetData(m_param.id);
    // If the march attacked the player, the monster is its attacker, otherwise its defender.
    const ObjID monsterID = !march ? ObjID() : m_param.attackedMe ? march->AttackerID : march->DefenderID;
    const auto* const monster = COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(monsterID.KIND()));
    if (!monster) return {};
    const bool attackerWon = march->WinSide == TeamSide::TEAM_SIDE_ATTACKER;
    // On the way out the monster speaks a start line, on the way home one about the result. Win
    // and lose are seen from the attacker: a monster that attacked the player and won gets
    // DTB_TO_USER_WIN.
    const auto state = march->IsGotoTarget() ? (m_param.attackedMe ? DTB_TO_USER_START : USER_TO_DTB_START)
                       : attackerWon         ? (m_param.attackedMe ? DTB_TO_USER_WIN : USER_TO_DTB_WIN)
                                             : (m_param.attackedMe ? DTB_TO_USER_LOSE : USER_TO_DTB_LOSE);
    // Positive when the player is the stronger: level 12 against 10 gives 2, level 8 against 10
    // gives -2.
    const int gap = static_cast<int>(User::UserLevel() - monster->Level);
    return Util::Text(CLIENT_DTB_HUNTING_DIALOGUE::Instance().GetdTbBattleText(state, gap));
}

Routine GUI_HUDTimedTaskReady::Blink() {
    const auto length = [](std::int32_t milliseconds, double otherwise) {
        // A length below 100 milliseconds, zero included, is replaced by the default, so the
        // bubble cannot flicker. 1500 becomes 1.5 seconds.
        return milliseconds < 100 ? otherwise : milliseconds / 1000.0;
    };
    m_lbl_talk->text = Util::Text("COMMON_MESSAGE_GUILD_RESOURCE_1");
    for (;;) {
        m_pRootObject->setActive(true);
        co_await seconds(length(CLIENT_GUILD_INFO::GUILD_RESOURCE_BUBBLE_SHOW_TIME, 2));
        m_pRootObject->setActive(false);
        co_await seconds(length(CLIENT_GUILD_INFO::GUILD_RESOURCE_BUBBLE_WAIT_COOLTIME, 5));
    }
}

static const Named<GUI_HUDTimedTaskReady> s_named;

}  // namespace game
