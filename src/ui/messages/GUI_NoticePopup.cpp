#include "ui/messages/GUI_NoticePopup.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void GUI_NoticePopup::OnRefreshed(const Param& param, bool) {
    if (const PARAM* notice = param.As<PARAM>()) m_param = *notice;
    m_lblTitle->text = Util::TextFormat(m_param.noticeTitle);
    m_lblNoice->text = Util::TextFormat(m_param.noticeTextKey);
}

static const Named<GUI_NoticePopup> s_named;

}  // namespace game
