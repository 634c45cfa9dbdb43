#include "ui/messages/GUI_ToastMessageItem.h"

#include "data/shown/LocalizedText.h"
#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

void GUI_ToastMessageItem::OnRefreshed(const Param& param, bool opening) {
    const PARAM* shown = param.As<PARAM>();
    if (!shown) return opening ? Close() : void();
    lblTitle->text = Util::Text(shown->strTitle);
    lblContent->text = Util::Text(shown->strContent);
    m_endTime = frame().time + m_keepAliveSec;
}
void GUI_ToastMessageItem::OnLoop() {
    if (frame().time > m_endTime) Close();
}

static const Named<GUI_ToastMessageItem> s_named;

}  // namespace game
