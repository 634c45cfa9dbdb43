/*
 * Puts the title and the text of its PARAM on two labels, looking both up by key with TextFormat
 * on each ShowAll.
 */
#include "ui/messages/GUI_NoticePopup.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void GUI_NoticePopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_NoticePopup::ShowAll);
}
void GUI_NoticePopup::ShowAll() {
    m_lblTitle->text = Util::TextFormat(m_param.noticeTitle);
    m_lblNoice->text = Util::TextFormat(m_param.noticeTextKey);
}

static const Named<GUI_NoticePopup> s_named;

}  // namespace game
