/*
 * Shows the old level of honor at first, then switches to the new one while the window is open.
 * Begin starts two routines: one sets m_hasRisen after 1.6 seconds and redraws the level, the
 * other reveals the buffs. OK opens the list of rewards, if the level rose, and closes the window.
 */
#include "ui/player/GUI_HonerLevelupWindow.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/UserVIPData.h"
#include "ui/items/GUI_ItemListPopup.h"

namespace game {

void GUI_HonerLevelupWindow::OnBuilt() {
    using Me = GUI_HonerLevelupWindow;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowLevel);
    BindControlEvent(_ButtonOK, &Me::OnClickOK);
}

void GUI_HonerLevelupWindow::Begin() {
    m_hasRisen = false;
    ShowHonorBuffs(*_BuffSheet, m_param.curLV);
    _animLevelup->play("gui_honerlevelupwindow_start");
    // Begin may run while an earlier rise still waits; left alone, that one would raise the level
    // too early.
    m_rise.stop();
    m_rise = run(Rise());
    m_reveal.stop();
    m_reveal = run(RevealHonorBuffs(_BuffSheet, 2.5));
}
Routine GUI_HonerLevelupWindow::Rise() {
    co_await seconds(1.6);
    m_hasRisen = true;
    ShowLevel();
}
void GUI_HonerLevelupWindow::ShowLevel() {
    const int level = m_hasRisen ? User::UserVIPData().LV : m_param.prevLV;  // the level may have risen again
    _LabelLevel->text = std::to_string(level);
    Util::SpriteTo(_SpriteLevelSimbol, UserVIPData::GetVIPSimbolSpriteKey(level));
}

void GUI_HonerLevelupWindow::OnClickOK() {
    if (m_param.curLV > m_param.prevLV) {
        Open<GUI_ItemListPopup>({.m_ItemIDList = HonorRewards(m_param.prevLV, m_param.curLV),
                                 .m_Title = Util::Text("COMMON_UI_POPUP_VIP_REWARD_LVUP_TITLE")});
    }
    Close();
}

static const Named<GUI_HonerLevelupWindow> s_named;

}  // namespace game
