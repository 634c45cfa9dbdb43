/*
 * Adds to the base message box what ordinary messages need: a layer chosen by message ID, an
 * answer for escape, and extras on request. The extras come from the style parameter:
 * StyleParameter gives a pointer for the type that the message carries, and null hides the
 * matching widgets. ShowMessage sets these on each message, so that nothing is left over from the
 * previous one.
 */
#include "ui/messages/GUI_StandardMsgbox.h"

#include "core/text/Format.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/InventoryContainer.h"

namespace game {

int GUI_StandardMsgbox::DisplayLayerID() const {
    return MessageBoxDefine::isAbsoluteMessage(Message().messageID) ? SystemGUIManager::SystemMessageBox
                                                                    : SystemGUIManager::MessageBox;
}

void GUI_StandardMsgbox::OpenByManager(const MessageBox::Setting& message) {
    MessageBoxDisplay::OpenByManager(message);
    // Done after the base call, because DisplayLayerID depends on the current message.
    if (GUIManagerBase* manager = GuiManager()) manager->SetDirtyDisplaysLayout();  // the layer may have changed
}

void GUI_StandardMsgbox::OnOpened(const Param&) {
    // Only an input field loses the selection. Another selected object keeps it.
    const bool typing = UiCamera::selectedObject && UiCamera::selectedObject->get<Input>();
    if (typing) UiCamera::select(nullptr);  // the keyboard would cover the box
}

int GUI_StandardMsgbox::AnswerOfEscape() const {
    // Buttons are numbered from 1, so the count is also the last button's number: with three
    // buttons, escape answers 3. The result is 0 if the message forbids easy closing or has no
    // button titles.
    return Message().allowEasyToClose && !Message().buttonTitles.empty() ? ButtonCount() : 0;
}

void GUI_StandardMsgbox::ShowMessage() {
    MessageBoxDisplay::ShowMessage();
    const auto* hero = StyleParameter<OPTION_HEROUPGRADE>();
    goHeroPiece->setActive(hero);
    if (hero) ShowHeroPieces(hero->HeroObjID);

    const auto* item = StyleParameter<OPTION_ITEMCOUNTBUTTON>();
    const ResultButton& first = btnResults[0];
    first.sprItem->object().setActive(item);
    first.lblCount->object().setActive(item);
    if (!item) return;
    Util::SpriteTo(first.sprItem, item->ItemSprID);
    // A count of 1500 with a maximum of 2000 is shown as "1,500/2,000", and without a maximum as
    // "1,500". A maximum of 0 is still shown, because the test is whether there is one.
    first.lblCount->text = item->MaxItemCount ? *Format("{0:N0}/{1:N0}", item->ItemCount, *item->MaxItemCount)
                                              : *Format("{0:N0}", item->ItemCount);
}

static void ShowPieces(GUI_ItemSlotWrapper& slot, const ObjID& piece, std::int64_t count) {
    slot.object().setActive(!piece.IsEmpty());
    if (!piece.IsEmpty()) slot.SLOT().Make(piece, {.count = count});
}
// Shows the player's pieces of the hero, and the official pieces that make up for missing ones.
void GUI_StandardMsgbox::ShowHeroPieces(const ObjID& hero) {
    const auto owned = User::HeroContainer().GetData(hero);
    const HeroGradeRow* next = owned ? owned->GetNextQDTGRADE() : nullptr;
    // The piece stays empty if the player doesn't own the hero, there is no next grade, or the
    // grade consumes nothing. ShowPieces then hides the slot.
    const ObjID piece = next && !next->Consumptions.empty() ? next->Consumptions[0] : ObjID();
    // Value1 is the number of pieces the grade needs: with 30 needed and 12 owned, 18 are missing.
    const std::int64_t pieces = User::InventoryContainer().GetItemCount(piece.ContentID()),
                       missing = piece.Value1() - pieces;
    // `next` may be null here and is read only once pieces are missing, so this relies on an empty
    // piece needing none. A single official piece in the inventory makes the second slot appear,
    // with the missing number as its count.
    const bool official =
        missing > 0 && User::InventoryContainer().GetItemCount(next->CombineConsumption.ContentID()) > 0;
    ShowPieces(*slotHeroPiece, piece, pieces);
    ShowPieces(*slotOfficialPiece, official ? next->CombineConsumption : ObjID(), missing);
}

static const Named<GUI_StandardMsgbox> s_named;

}  // namespace game
