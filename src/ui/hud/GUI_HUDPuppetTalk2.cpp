/*
 * Runs a talk box that opens and closes by animation, once for most types and in a loop for
 * BarrackNPC. A refresh with a parameter draws text and picture and starts Talk anew, so a new
 * line cuts off the old one.
 */
#include "ui/hud/GUI_HUDPuppetTalk2.h"

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_BUILDING_BARRACK_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/hud/ProductIcon.h"

namespace game {

static constexpr float kOneLine = 360;  // the widest text that is shown in one line

void GUI_HUDPuppetTalk2::OnRefreshed(const Param& param, bool) {
    if (!param) return;
    Draw();
    // Two routines at once would play their animations on the same box.
    m_script.stop();
    m_script = run(Talk());
}
void GUI_HUDPuppetTalk2::OnClosed(bool) {
    m_script.stop();
    // A stopped routine doesn't reach its own reset of the flag.
    m_talking = false;
}

// An officer waits until he can be seen, and says his line again and again.
Routine GUI_HUDPuppetTalk2::Talk() {
    const bool isOfficer = m_param.eType == Type::BarrackNPC;
    do {
        co_await nextFrame();
        while (isOfficer && !Shown()) co_await nextFrame();
        const double begin = frame().time;
        m_talking = true;
        m_Anim->play("fx_ui_soldier_notice_talkbox_start");
        co_await seconds(m_param.CloseTime);
        m_Anim->play("fx_ui_soldier_notice_talkbox_end");
        m_talking = false;
        const int pause = COMMON_BUILDING_BARRACK_INFO::TERRITORY_BARRACK_NPC_BUBBLE_DELAY;
        // The pause counts from the start of the line: with a delay of 10 and a CloseTime of 4, 6
        // seconds remain. A longer CloseTime leaves no pause.
        co_await seconds(std::max(begin + pause - frame().time, 0.0));
    } while (isOfficer);
}

void GUI_HUDPuppetTalk2::Draw() {
    m_lblOneLineTalk->text = m_lblTwoLineTalk->text = m_param.Message;
    // The one-line label is measured even if it ends up hidden. A width of exactly 360 already
    // takes two lines.
    const bool isShort = m_lblOneLineTalk->printedSize().x < kOneLine;
    Show(m_goOneLineGroup, isShort);
    Show(m_goTwoLineGroup, !isShort);
    const bool isOfficer = m_param.eType == Type::BarrackNPC;
    if (m_param.SpriteKey.empty() && !isOfficer)
        return Util::SetPortraitRound(m_CommonPort, m_CustomPort, m_param.ImageID);
    m_CustomPort->Deactivate();
    const std::string_view hero = ProductIcon(EnumCategory::Hero, static_cast<std::int64_t>(m_param.ImageID));
    Util::SpriteTo(m_CommonPort, m_param.SpriteKey.empty() ? hero : std::string_view(m_param.SpriteKey));
}

static const Named<GUI_HUDPuppetTalk2> s_named;

}  // namespace game
