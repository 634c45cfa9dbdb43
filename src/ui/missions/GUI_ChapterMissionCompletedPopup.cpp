/*
 * Plays the start and end animations in turn, then closes. Beside them a second routine waits two
 * seconds before a touch may close the popup sooner. A chapter of 0 closes it before either
 * routine starts.
 */
#include "ui/missions/GUI_ChapterMissionCompletedPopup.h"

#include "core/scene/AnimatorExtension.h"
#include "engine/Named.h"

namespace game {

void GUI_ChapterMissionCompletedPopup::OnBuilt() {
    using Me = GUI_ChapterMissionCompletedPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
}
void GUI_ChapterMissionCompletedPopup::OnOpened(const Param&) {
    if (m_param.chapter == 0) return Close();
    // Cleared before LetItBeSeen starts, as ConfirmToClose refuses touches while it is false.
    m_isSeen = false;
    run(LetItBeSeen());
    run(PlayAndClose());
}
Routine GUI_ChapterMissionCompletedPopup::LetItBeSeen() {
    co_await seconds(2);
    m_isSeen = true;
}
Routine GUI_ChapterMissionCompletedPopup::PlayAndClose() {
    co_await Play(m_Animator, "fx_ui_chaptermissioncompleted_start");
    co_await Play(m_Animator, "fx_ui_chaptermissioncompleted_end");
    Close();
}

static const Named<GUI_ChapterMissionCompletedPopup> s_named;

}  // namespace game
