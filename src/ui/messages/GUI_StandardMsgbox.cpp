#include "ui/messages/GUI_StandardMsgbox.h"

#include "core/Format.h"
#include "data/LocalizedSprite.h"
#include "engine/Named.h"
#include "ui/messages/HeroPieces.h"

namespace game {

int GUI_StandardMsgbox::DisplayLayerID() const {
    return MessageBoxDefine::isAbsoluteMessage(Message().messageID) ? SystemGUIManager::SystemMessageBox
                                                                    : SystemGUIManager::MessageBox;
}

void GUI_StandardMsgbox::OpenByManager(const MessageBox::Setting& message) {
    MessageBoxDisplay::OpenByManager(message);
    if (GUIManagerBase* manager = GuiManager()) manager->SetDirtyDisplaysLayout();  // the layer may be another
}

void GUI_StandardMsgbox::OnOpened(const Param& param) {
    MessageBoxDisplay::OnOpened(param);
    const bool typing = UiCamera::selectedObject && UiCamera::selectedObject->get<Input>();
    if (typing) UiCamera::select(nullptr);  // the keyboard would cover the box
}

int GUI_StandardMsgbox::AnswerOfEscape() const {
    return Message().allowEasyToClose && !Message().buttonTitles.empty() ? ButtonCount() : 0;
}

void GUI_StandardMsgbox::ShowMessage() {
    MessageBoxDisplay::ShowMessage();
    const auto* hero = StyleParameter<OPTION_HEROUPGRADE>();
    goHeroPiece->setActive(hero);
    if (hero) ShowHeroPieces(hero->HeroObjID, *slotHeroPiece, *slotOfficialPiece);

    const auto* item = StyleParameter<OPTION_ITEMCOUNTBUTTON>();
    const ResultButton& first = btnResults[0];
    first.sprItem->object().setActive(item);
    first.lblCount->object().setActive(item);
    if (!item) return;
    Util::SpriteTo(first.sprItem, item->ItemSprID);
    first.lblCount->text = item->MaxItemCount ? *Format("{0:N0}/{1:N0}", item->ItemCount, *item->MaxItemCount)
                                              : *Format("{0:N0}", item->ItemCount);
}

static const Named<GUI_StandardMsgbox> s_named;

}  // namespace game
