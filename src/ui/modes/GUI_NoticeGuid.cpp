/*
 * Connects ModeGuide's calls to the window that shows the texts. Next and Back only change the
 * shared step s_step; OnLoop picks up the change in the next frame and closes the window once the
 * step passes the last text.
 */
#include "ui/modes/GUI_NoticeGuid.h"

#include "core/Windows.h"
#include "engine/Named.h"
#include "world/modes/ModeGuide.h"

namespace game {

void ModeGuide::Begin(std::vector<std::string> texts) {
    Windows::Open<GUI_NoticeGuid>({std::move(texts)});
}
void ModeGuide::Next() {
    GUI_NoticeGuid::NextStep();
}
void ModeGuide::Back() {
    GUI_NoticeGuid::PrevStep();
}
void ModeGuide::End() {
    Windows::Close(DisplayID<GUI_NoticeGuid>());
}

void GUI_NoticeGuid::OnRefreshed(const Param& param, bool isOpening) {
    if (isOpening) s_step = 0;  // steps taken before it opened don't count
    const PARAM* const given = param.As<PARAM>();
    // Texts already held are kept, so a refresh while open doesn't replace them; OnClosed clears
    // them for the next guide.
    if (given && m_texts.empty()) m_texts = given->Title;
    if (!m_texts.empty()) m_contentText->text = m_texts.front();
}
void GUI_NoticeGuid::OnLoop() {
    // An empty list closes the window at once, as step 0 is already past its end.
    if (s_step >= m_texts.size()) return Close();
    m_contentText->text = m_texts[s_step];
}
void GUI_NoticeGuid::OnClosed(bool) {
    m_texts.clear();
    s_step = 0;
}

static const Named<GUI_NoticeGuid> s_named;

}  // namespace game
