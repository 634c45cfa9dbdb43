/*
 * Turns what the item windows show by pictures, colours and places into words for the player. Each
 * teller gets a window or a row's block together with its draft, finds the entries of the draft
 * that belong to a widget, and rewrites, hides or adds to them. The tellers keep no state of their
 * own: they read the window, the player's data and the tables, and only the draft changes. A
 * teller takes effect through its entry in one of the two tables at the end, which bind it to the
 * type that it reads.
 */
#include <algorithm>

#include "core/Enums.h"
#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "model/User.h"
#include "model/heroes/CustomizingContainer.h"
#include "terminal/Draft.h"
#include "terminal/Reader.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/items/BagItems.h"
#include "ui/items/EquipmentCard.h"
#include "ui/items/GUI_BoxOpen.h"
#include "ui/items/GUI_BoxReward.h"
#include "ui/items/GUI_EquipAwakenDirectPopup.h"
#include "ui/items/GUI_EquipChangePopup.h"
#include "ui/items/GUI_EquipFilterPopup.h"
#include "ui/items/GUI_EquipmentAwakenPopup.h"
#include "ui/items/GUI_EquipmentLaboratoryWindow.h"
#include "ui/items/GUI_EquipmentProductionInfo.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/items/GUI_ItemListBasicPopup.h"
#include "ui/items/GUI_ItemUseWindow.h"
#include "ui/items/GUI_VigorLackPopup.h"
#include "ui/items/RewardTile.h"
#include "ui/messages/GUI_StandardMsgbox.h"
#include "ui/player/CommanderEquipment.h"
#include "ui/slots/TileContent.h"

namespace game {

// The bag

// A touch of the bag's picture explains the chosen item, whose row may be out of view.
static void NameChosen(const GUI_InventoryWindow& bag, PartDraft& part) {
    // A thing belongs to a tile when both point to the same object. The name is compared too, so
    // that only a thing named after the tile's content becomes "About ...". An empty name must be
    // ruled out first, because every string starts with the empty one.
    for (const auto* const tile : bag.item.object().getAll<TileContent>()) {
        const auto thing = std::ranges::find(part.things, &tile->object(), &Thing::object);
        const std::string name = NameOf(*tile);
        if (thing != part.things.end() && !name.empty() && thing->name.starts_with(name))
            thing->name = *Format(Said("About {0}"), thing->name);
    }
}
// The bag also shows a count where the player can't choose how many.
static void NameCount(const GUI_InventoryWindow& bag, PartDraft& part) {
    // Null if the draft has no text for this label, so both ways below test it before use.
    std::string* const told = part.Of(*bag.item->lbl_packageCountInfo);
    const std::string most = Util::WholeAmount(bag.count.Most());
    if (bag.obj_packageSlide->active()) {
        // With "1/250" and a most of 100, the end differs and the text becomes "1/250 (at most 100
        // at a time)"; "1/100" stays as it is. The slash belongs to the comparison, or else
        // "1/1100" would pass for a limit of 100.
        if (told && !told->ends_with("/" + most))  // the player has more
            *told += " (" + *Format(Said("at most {0} at a time"), most) + ")";
        return;
    }
    // From here on the player can't choose a count. Without the label the draft keeps its
    // btn_lableDesc as well, since this leaves before the removal at the end.
    if (!told) return;
    // The blanks around the slash tell a recipe's count from any other. Another count is hidden,
    // and in both cases btn_lableDesc goes.
    if (told->find(" / ") != told->npos)  // of a recipe
        *told = *Format(Said("It takes, and you have: {0}"), TextOf(*bag.item->lbl_packageCountInfo));
    else
        part.Hide(*bag.item->lbl_packageCountInfo);
    std::erase_if(part.things, [](const Thing& thing) { return thing.object->name == "btn_lableDesc"; });
}
// A look that the player has already would only begin anew. Before other wasteful uses, the client itself warns.
static void WarnOfWaste(const GUI_InventoryWindow& bag, PartDraft& part) {
    for (const auto* const tile : bag.item.object().getAll<TileContent>()) {
        const auto* const row = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(tile->id.KIND()));
        // Only a customizing item can be a waste here. The test for empty properties must stay
        // before front(), which needs at least one element.
        if (!row || row->Type != EnumItemType::CUSTOMIZING || row->Properties.empty()) continue;
        const auto look = static_cast<std::int64_t>(row->Properties.front().KIND());
        const auto own = User::CustomizingContainer().FindCustomizing(look);
        // An EndTime of 0 counts as a look without an end, so IsPastTime is asked only about other
        // values. A look whose time has passed gives no warning, because using the item brings it
        // back.
        if (own && (own->EndTime == 0 || !RealTimer::IsPastTime(own->EndTime)))
            Warn(part, *bag.btn_Use, Said("You have this look already."));
    }
}

// Equipment

// On a piece of the best quality, the next quality is the same as its own.
static void TellBest(const EquipmentCard& piece, PartDraft& part) {
    // Works on the card alone, so that the bag and the production window can share it through the
    // overloads below. The best quality is recognised by its words: the label for the next quality
    // reads the same as the one for the present quality. Any other piece leaves the draft
    // untouched.
    std::string* const way = part.Of(*piece.m_lblTierCurr);
    if (!way || OneLine(piece.m_lblTierNext->text) != OneLine(piece.m_lblTitleTier->shownText())) return;
    *way = Said("(the best quality of all)");
    part.Hide(*piece.m_lblTierNext);
    const std::string improve = Said("Improve");  // greyed in one window, but not in the bag
    const auto isIt = [&](const Thing& thing) { return thing.name == improve; };
    // The button is found by its whole translated name, so this holds only while the draft names
    // it with exactly the word that Said gives for "Improve".
    std::erase_if(part.grey, isIt);
    std::erase_if(part.things, isIt);
}
static void TellBest(const GUI_InventoryWindow& bag, PartDraft& part) {
    TellBest(*bag.equipment, part);
}
static void TellBest(const GUI_EquipmentProductionInfo& piece, PartDraft& part) {
    TellBest(*piece.card, part);
}

// Only their places tell the piece that is worn from the other one.
static void TellApart(const GUI_EquipChangePopup& swap, PartDraft& part) {
    const auto nameOf = [](const EquipmentCard& piece) {
        return " " + OneLine(piece.m_lblTitle->shownText()) + ", " + OneLine(piece.m_lblTitleTier->shownText());
    };
    // Counts the lines of both lists on a card, the plain options and those of the set, whether or
    // not they are in view.
    const auto linesOf = [](const EquipmentCard& piece) {
        return piece.m_SheetOption->ItemCount() + piece.m_SheetSetOption->ItemCount();
    };
    const std::string worn = Said("You wear:") + nameOf(*swap.worn);
    const std::string other = Said("You may wear instead:") + nameOf(*swap.chosen);
    part.TellOnly(worn);
    part.Tell(other);
    // The headings can be placed among the rows only if the draft holds every line of both pieces.
    // Otherwise the position where the second piece begins is unknown, and the two sentences told
    // above remain as they are.
    if (linesOf(*swap.worn) + linesOf(*swap.chosen) != std::ssize(part.rows)) return;  // some are scrolled away
    // The worn piece's rows are taken to come first. With 3 lines worn and 2 on the other piece,
    // the second heading goes in at 3, and the first one at 0 then moves it to 4. The other order
    // would put the second heading one row too early.
    part.InsertRow(linesOf(*swap.worn), other);
    part.InsertRow(0, worn);
    // Both sentences now stand as rows, and would otherwise be told twice.
    part.texts.clear();
}

// The chance of each quality stands below its name. A button that leads nowhere is greyed.
static void TellChances(const GUI_EquipmentLaboratoryWindow& workshop, PartDraft& part) {
    // Name and chance share an index, so m_arrTierName needs at least as many entries as
    // m_arrTierRate. "Rare" and "5%" become "Rare 5%". If the draft lacks either of them, the pair
    // stays as it is.
    for (std::size_t i = 0; i < workshop.m_arrTierRate.size(); ++i) {
        std::string* const quality = part.Of(*workshop.m_arrTierName[i]);
        std::string* const chance = part.Of(*workshop.m_arrTierRate[i]);
        if (!quality || !chance) continue;
        *quality += " " + *chance;
        // Comes after the chance has been copied, since it hides the very label that the pointer
        // belongs to.
        part.Hide(*workshop.m_arrTierRate[i]);
    }
    if (!workshop.m_btnTierPrev->isEnabled()) part.Hide(*workshop.m_btnTierPrev);
}

// The progress of an awakening is written in two labels: "Progress: 2" and "of 6".
static void JoinProgress(const char* points, const char* most, PartDraft& part) {
    // Joins the two into "Progress: 2 of 6" within the first text. Both must be there, or nothing
    // changes.
    std::string *const now = part.OfLabel(points), *const end = part.OfLabel(most);
    if (!now || !end) return;
    *now += " " + *end;
    // Compares addresses and not words, so that another text with the same wording survives.
    // Removing moves the texts that follow, so neither pointer may be used afterwards.
    std::erase_if(part.texts, [&](const Draft::Text& text) { return &text.words == end; });
}
static void TellProgress(const GUI_EquipmentAwakenPopup&, PartDraft& part) {
    JoinProgress("lblProgressFiberNow", "lblProgressFiberMax", part);
}
static void TellAwakening(const GUI_EquipAwakenDirectPopup& awakening, PartDraft& part) {
    // Must come before the removal below. Once joined, the whole progress is one text and
    // disappears with it; the other way round, "of 6" would be left standing alone.
    JoinProgress("m_lblNowArrow", "m_lblMaxArrow", part);
    part.isTyping = awakening.IsPlaying() && !awakening.btnSkip->object().active();
    // The ending of the animation's name gives the result. While it has neither ending, no result
    // is told and the progress stays out.
    const std::string& play = awakening.m_aniEffectMain->state().name;
    if (!play.ends_with("fail"))  // only a failure adds progress
        std::erase_if(part.texts, [](const Draft::Text& text) {
            return !text.from.empty() && text.from.front()->name == "m_lblNowArrow";
        });
    if (play.ends_with("success")) part.TellFirst(Said("It has awakened"));
    if (play.ends_with("fail")) part.TellFirst(Said("It didn't awaken this time, but it has come closer"));
}

// Others

// This window refills points, and is empty for a player who lacks resources.
static void TellLack(const GUI_VigorLackPopup& lack, PartDraft& part) {
    // One visible bar is enough to show that there is something to refill, and then the window
    // keeps its own words.
    for (const auto& bar : lack._UIs) {
        if (bar.spr_Type->object().active()) return;
    }
    part.title = Said("You can't pay for this");
    part.TellOnly(Said("At home \"More oil\" and the like bring you what you lack."));
}

// Only a picture on the first button tells in what its price is paid.
static void TellCost(const GUI_StandardMsgbox& question, PartDraft& part) {
    const auto& first = question.btnResults[0];
    Thing* const answer = part.Of(*first.button);
    // The parameter has this type only for a question with a price on its button. For others the
    // result is null and the answer keeps its name.
    const auto* const cost = question.Message().customStyleParameter.As<GUI_StandardMsgbox::OPTION_ITEMCOUNTBUTTON>();
    if (!cost || !answer) return;
    const bool isGold = cost->ItemSprID == "SPR_REQUIERMENT_GOLD";
    // Built anew from the button's own labels: "Yes" and "500" give "Yes for 500 gold". Any sprite
    // but the gold one is told as something from the bag.
    answer->name = OneLine(first.lblTitle->text) + " " +
                   *Format(Said(isGold ? "for {0} gold" : "for {0} from your bag"), OneLine(first.lblCount->text));
}
static void TellBox(const GUI_BoxOpen& box, PartDraft& part) {
    // Adds to the flag instead of setting it, so that a true from elsewhere isn't lost.
    part.isFilling |= !box.btn_Config->object().active();
}
static void TellBox(const GUI_BoxReward&, PartDraft& part) {  // things fly out of the box, and it closes
    part.isTyping = true;
}
static void TellTicks(const GUI_EquipFilterPopup&, PartDraft& part) {
    // With one argument this calls the shared function of the same name, not this one again.
    TellTicks(part);
}

// Rows

// The colour behind a piece of equipment tells its quality.
static std::string QualityOf(const ItemSlotEquipment& piece) {
    // KIND only tells whether there is a piece at all; the words come from its level. An empty
    // place gives an empty string.
    return piece.KIND > 0 ? OneLine(Util::MakeEquipmentLVText(piece.level, false)) : "";
}
static void TellWorn(const CommanderEquipment::SetBlock& worn, RowDraft& row) {
    // The slots, the places of the row's data and the buttons for empty slots run in parallel, so
    // one index serves all three. A thing gets the quality of the slot that its object lies in.
    for (std::size_t i = 0; i < worn.listSlot.size(); ++i) {
        for (Thing& thing : row.things) {
            if (IsWithin(*thing.object, worn.listSlot.objectAt(i)))
                Append(thing.name, QualityOf(worn.GetItemData()->places[i].look), " | ");
        }
        // Places are numbered on across the rows: with a firstPlace of 4, the third slot is place
        // 6.
        const std::int64_t place = worn.GetItemData()->firstPlace + static_cast<std::int64_t>(i);
        if (COMMON_ITEM_EQUIP_INFO::Instance().GetSetGroupByPos(place) == 0)
            row.Hide(*worn.listBtnSlotEmpty[i]);  // no piece is made for this place
    }
}
static void TellPiece(const CommanderEquipment::PieceBlock& block, RowDraft& row) {
    const auto& piece = *block.GetItemData();
    row.Tell(QualityOf(piece.look));
    if (piece.isMaterial) row.Tell(Said("will be used up"));
    row.isTaken = false;  // the tick only means that it will be used up
    // A piece chosen as material may be dimmed too, but it has just been told as used up.
    if (piece.isDimmed && !piece.isMaterial) row.Tell(Said("not for this"));
}
static void TellMaterial(const CommanderEquipment::MaterialBlock& used, RowDraft& row) {
    if (!used.GetItemData()->piece.IsEmpty()) row.TellOnly(*Format(Said("Leave out {0}"), row.Joined()));
}
static void TellKept(const BagBlock& kept, RowDraft& row) {
    row.Tell(QualityOf(kept.GetItemData()->look));
}
static void TellHeld(const GUI_ItemUseWindow::Block& supply, RowDraft& row) {  // the game shows it as what it holds
    // The count must be written as it is in the row, because the search below looks for it
    // literally.
    const std::string count = InOwnWriting(Util::WholeAmount(supply.GetItemData()->held)), have = Said("you have:");
    const std::string held = " " + count + " (";
    for (std::size_t i = 1; i < row.texts.size(); ++i) {
        std::string& text = row.texts[i].words;
        // With 12 held, "500 oil 12 (6,000)" becomes "you have: 12 (6,000)": all before the blank
        // in front of the count is replaced. The search runs from the end, so that an equal number
        // earlier in the text isn't taken for the count. The row's first text is left out, as it
        // names the supply.
        if (const std::size_t at = text.rfind(held); at != text.npos) return void(text.replace(0, at, have));
    }
    if (supply.GetItemData()->held > 0)  // the row has named what it holds already, as in "500 Öl"
        row.Tell(have + " " + count);
}
static void TellListed(const GUI_ItemListBasicPopup::Block& thing, RowDraft& row) {
    row.TellOnly(OneLine(thing.m_Title->text));
    row.Tell(Said(thing.GetItemData()->isResourceBox ? "brings in all:" : "how many:") + " " +
             OneLine(thing.m_ItemCount->text));
}
static void TellReward(const RewardTileBlock& reward, RowDraft& row, PartDraft& part) {
    // One hidden reward is enough to mark the whole window as still filling. The note about the
    // advert waits until the reward is shown.
    part.isFilling |= reward.GetItemData()->isHidden;
    if (reward.GetItemData()->isDimmed && !reward.GetItemData()->isHidden) row.Tell(Said("once more for the advert"));
}

// The type given to Reads also picks the right overload of TellBox, TellBest and TellTicks. A
// window may have several entries, as the bag does. Without extern, a const at this level would be
// visible in this file only.
extern const std::vector<WindowTeller> kItemsWindows = {Reads<GUI_VigorLackPopup>(&TellLack),
                                                        Reads<GUI_EquipChangePopup>(&TellApart),
                                                        Reads<GUI_StandardMsgbox>(&TellCost),
                                                        Reads<GUI_EquipmentLaboratoryWindow>(&TellChances),
                                                        Reads<GUI_EquipmentAwakenPopup>(&TellProgress),
                                                        Reads<GUI_EquipAwakenDirectPopup>(&TellAwakening),
                                                        Reads<GUI_EquipFilterPopup>(&TellTicks),
                                                        Reads<GUI_BoxOpen>(&TellBox),
                                                        Reads<GUI_BoxReward>(&TellBox),
                                                        Reads<GUI_InventoryWindow>(&NameChosen),
                                                        Reads<GUI_InventoryWindow>(&NameCount),
                                                        Reads<GUI_InventoryWindow>(&WarnOfWaste),
                                                        Reads<GUI_InventoryWindow>(&TellBest),
                                                        Reads<GUI_EquipmentProductionInfo>(&TellBest)};
extern const std::vector<RowTeller> kItemsRows = {Reads<CommanderEquipment::SetBlock>(&TellWorn),
                                                  Reads<CommanderEquipment::PieceBlock>(&TellPiece),
                                                  Reads<CommanderEquipment::MaterialBlock>(&TellMaterial),
                                                  Reads<BagBlock>(&TellKept),
                                                  Reads<GUI_ItemUseWindow::Block>(&TellHeld),
                                                  Reads<GUI_ItemListBasicPopup::Block>(&TellListed),
                                                  Reads<RewardTileBlock>(&TellReward)};

}  // namespace game
