/*
 * Shows a title and a text and closes by itself, since ShowAll ends by calling CloseAfter with
 * `m_keepAliveSec`.
 */
#include "ui/messages/GUI_ToastMessageItem.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void GUI_ToastMessageItem::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_ToastMessageItem::ShowAll);
}
void GUI_ToastMessageItem::ShowAll() {
    lblTitle->text = Util::Text(m_param.strTitle);
    lblContent->text = Util::Text(m_param.strContent);
    CloseAfter(m_keepAliveSec);
}

static const Named<GUI_ToastMessageItem> s_named;

}  // namespace game
