/*
 * Runs the equipment page of the commander's window: a list of unworn pieces beside either the
 * worn sets or the upgrade panel. Nearly all of its state is in m_at: the opened piece, the chosen
 * place, the piece being upgraded and its materials. Click handlers change that state and then
 * call ShowEquipment, which drops materials that can't be used any more and draws the rest from
 * it. Putting on and upgrading come back as game events, which start a routine in m_effect; a new
 * one stops the one before.
 */
#include "ui/player/CommanderEquipment.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/jobs/Held.h"
#include "core/scene/AnimatorExtension.h"
#include "core/scene/TransformExtensionMethods.h"
#include "core/system/ZQLogger.h"
#include "data/local/LocalData.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_SET_INFO.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/items/Crafting.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentGrowth.h"
#include "model/items/EquipmentNames.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/player/NewMarkContainer.h"
#include "net/proto/GS_COMMANDER.h"
#include "requests/Heroes.h"
#include "requests/Player.h"
#include "ui/items/EquipmentLevels.h"
#include "ui/items/GUI_EquipFilterPopup.h"
#include "ui/items/GUI_EquipmentEffectPopup.h"
#include "ui/items/GUI_EquipmentLaboratoryWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_CommanderWindow.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

using Equipment = CommanderEquipment;

void GUI_CommanderWindow::BindEquipment() {
    Equipment::Pieces& pieces = *equipment.pieces;
    BindSheetEvent(pieces.m_sheetContents, eSheetEvent::ItemClicked, &GUI_CommanderWindow::OnClickPiece);
    BindControlEvent(pieces.m_btnSelectAll, &GUI_CommanderWindow::OnClickSelectAll);
    BindControlEvent(pieces.m_btnOpenFilter, &GUI_CommanderWindow::OnClickFilter);
    BindControlEvent(pieces.m_btnMakeEquipment, &GUI_CommanderWindow::OnClickMake);
    BindControlToOnPlaySfx(pieces.m_btnMakeEquipment, Defines::SFX_UI_FACILITY_WORKSHOP);
    pieces.m_btnMakeEquipment->allowOnClickEventWhenDisabled = true;  // a click then says what is missing
    // A row of worn sets has several buttons, so it reports a numbered notice, and the number
    // tells OnClickWorn which one was clicked. The sheets with one piece in a cell use the plain
    // item click.
    BindSheetEvent(equipment.worn->sheetEquipment, eSheetEvent::ItemNotify, &GUI_CommanderWindow::OnClickWorn);
    BindHelp(equipment.worn->btnHelp, CLIENT_HELP_POPUP_INFO::KIND_COMMANDER_EQUIP);
    BindSheetEvent(equipment.upgrade->m_sheetMaterials, eSheetEvent::ItemClicked,
                   &GUI_CommanderWindow::OnClickMaterial);
    BindControlEvent(equipment.upgrade->m_btnCancel, &GUI_CommanderWindow::EndUpgrade);
    BindControlEvent(equipment.upgrade->m_btnUpgrade, &GUI_CommanderWindow::OnClickUpgrade);
    ReceiveGameEvent(&GUI_CommanderWindow::OnPutOn);
    ReceiveGameEvent(&GUI_CommanderWindow::OnUpgraded);
    // These messages can arrive while another page is open or an effect is playing, so
    // ShowEquipment has to check for both itself.
    Draws(&GUI_CommanderWindow::ShowEquipment,
          {ID::DATA_BASE_INFO_EQUIPITEM, ID::DATA_BASE_INFO_EQUIPMENT_SLOT, ID::UPDATE_COMMANDER_EQUIPLOCK,
           ID::DATA_BASE_INFO_NEWMARK, ID::DATA_BASE_INFO_BUILDING});
}
// Reports worn pieces that are missing in the inventory, which should never happen.
static void ReportMissing() {
    for (const auto& [id, worn] : User::EquipmentSlotContainer().Repository()) {
        if (User::EquipInventoryContainer().Contains(id)) continue;
        QDebug::LogError("Commander Equipment Exist In Slot, Not In Inven : {0}", id.ToString());
        ZQLogger::Warn(
            "Commander Equipment Exist In Slot, Not In Inven",
            {{"User ID", std::to_string(User::UserID())}, {"EquipmentID", id.ToString()}, {"ExistInInven", "false"}});
    }
}
// Starts the page from what m_at holds, on entry as well as after a change between worn sets and
// upgrade. It doesn't draw the rows, so OnPieceClosed and EndUpgrade call Refresh after it.
void GUI_CommanderWindow::BeginEquipment() {
    ReportMissing();
    m_hasSelectedAll = m_isUpgraded = false;
    // Has to come before the IsUpgrading checks below, so that the page doesn't start with a piece
    // that can't grow.
    if (!CanGrow(m_at.upgraded)) m_at.upgraded = {};
    if (IsUpgrading()) equipment.upgrade->m_animator->play("gui_commanderwindow_equip_idle", 0, 0.001f);
    // Opens the popup again for a remembered piece, such as the one that EndUpgrade hands over.
    if (!IsUpgrading() && !m_at.piece.IsEmpty()) OpenPiece(m_at.piece);
    // The exchange empties m_at.putOn, so the effect plays once and not at every later start of
    // the page.
    if (m_at.putOn) m_effect = run(PlayPutOn(*std::exchange(m_at.putOn, {})));
    equipment.pieces->m_sheetContents->SetViewPositionToItemAt(0);
}
void GUI_CommanderWindow::ShowEquipment() {
    if (m_at.page != Page::Equipment) return;
    // Left out while m_isUpgraded is set: the piece may just have reached its last level, and
    // PlayUpgrade ends the upgrade itself after its effect.
    if (IsUpgrading() && !m_isUpgraded && !CanGrow(m_at.upgraded)) return EndUpgrade();  // the piece has gone
    // Must run before the drawing below, because the list, the growth bars and the material cells
    // all read m_at.materials.
    std::erase_if(m_at.materials, [](const ObjID& piece) { return !CanBeUsedUp(piece); });
    ShowPieces();
    ShowPieceButtons();
    IsUpgrading() ? ShowUpgrade() : ShowWorn();
}

// The pieces to put on or use up

static ObjID MarkOf(const ObjID& piece) {
    // Kind and database id together give each piece a mark of its own, which serves both to look
    // it up and to delete it.
    return NewMarkContainer::MakeNewMarkID(EnumNewMark::CommanderEquipment, static_cast<std::int64_t>(piece.KIND()),
                                           piece.DatabaseID());
}
// Asks the server to delete only marks that exist, and sends nothing if there are none, so it can
// be called on every click.
static void ForgetMarksOf(const std::vector<ObjID>& pieces) {
    std::vector<ObjID> marks;
    for (const ObjID& piece : pieces) {
        if (User::NewMarkContainer().Contains(MarkOf(piece))) marks.push_back(MarkOf(piece));
    }
    if (!marks.empty()) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(marks);
}

// Builds the list anew from the inventory and m_at. The same flags serve both modes, but dimming
// means something different in each.
void GUI_CommanderWindow::ShowPieces() {
    const auto& inventory = User::EquipInventoryContainer();
    std::vector<Equipment::Piece> rows;
    for (const ObjID& id : inventory.GetUninstalledEquipmentIDs()) {
        const auto held = inventory.GetData(id);
        // May be null for an unknown kind or level. The piece is still listed, but with sort key
        // 0, and it is never marked as better.
        const auto* const row = COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(held->Kind(), held->Level);
        Equipment::Piece piece{.id = id, .look = ItemSlotEquipment::Of(id), .place = held->Pos};
        piece.sortKey = row ? row->GetSortKey() : 0;
        piece.isMaterial = std::ranges::count(m_at.materials, id) > 0;
        piece.isSelected = piece.isMaterial || id == m_at.piece;
        // While upgrading, this dims what can't be added: chosen materials, locked pieces and the
        // upgraded piece itself. Otherwise it dims pieces for other places than the chosen one;
        // place 0 means that none is chosen and nothing is dimmed.
        piece.isDimmed = IsUpgrading() ? piece.isMaterial || held->Locked || id == m_at.upgraded
                                       : m_at.place != 0 && piece.place != m_at.place;
        piece.isBetter = !IsUpgrading() && !piece.isDimmed && row &&
                         inventory.IsRecommendEquipment(piece.place, row->RECOMMEND_VALUE);
        piece.isNew = User::NewMarkContainer().Contains(MarkOf(id));
        rows.push_back(std::move(piece));
    }
    // Pieces for the chosen place come first, then higher sort keys. With place 9 chosen, a piece
    // for place 9 with key 10 stands before one for place 3 with key 900. With no place chosen,
    // only the key counts.
    std::ranges::stable_sort(rows, std::greater(), [&](const Equipment::Piece& piece) {
        return std::pair(m_at.place != 0 && piece.place == m_at.place, piece.sortKey);
    });
    equipment.pieces->m_sheetContents->ShowItems<Equipment::PieceBlock>(std::move(rows), &Equipment::Piece::id);
}
void Equipment::PieceBlock::OnUpdatedBlock(const Piece& piece) {
    GUI_ItemSlot& slot = m_Item->wrapper->SLOT();
    // Every mark below is set each time, also to false, so that a block drawn before for another
    // piece doesn't keep its marks.
    slot.MakeEquipment(piece.look);
    slot.SetBetter(piece.isBetter);
    slot.SetSelected(piece.isSelected);
    slot.SetDimmed(piece.isDimmed);
    slot.SetChecked(piece.isMaterial);
    slot.SetNewMark(piece.isNew);
}

void GUI_CommanderWindow::ShowPieceButtons() {
    const Equipment::Pieces& pieces = *equipment.pieces;
    Show(pieces.m_btnMakeEquipment, !IsUpgrading());
    // The button looks disabled without a workshop but still takes clicks, which OnClickMake
    // answers with a tooltip.
    SetUsable(pieces.m_btnMakeEquipment, HasWorkshop());
    Show(pieces.m_btnOpenFilter, IsUpgrading());
    // The three filters are bit masks in which 0 means no restriction, so the check mark appears
    // as soon as one of them has an option.
    Show(pieces.m_objCheckPoint, LocalData::SaveEquipmentFilterTier != 0 || LocalData::SaveEquipmentFilterClass != 0 ||
                                     LocalData::SaveEquipmentFilterSet != 0);
    Show(pieces.m_btnSelectAll, IsUpgrading());
    // One button both selects and cancels; m_hasSelectedAll decides which of the two it offers.
    Util::ButtonSpriteTo(pieces.m_btnSelectAll, m_hasSelectedAll ? "Win32_Button_12_N" : "Win32_Button_02");
    pieces.m_lblSelectAll->text =
        Util::Text(m_hasSelectedAll ? "COMMON_UI_BUTTON_EQUIP_CANCEL" : "COMMON_UI_BUTTON_EQUIP_SELECT");
}

// Outside an upgrade a click opens the piece. During one it adds the piece as a material or takes
// it back. Taking back is tried first, so that it still works when the gauge is full or the number
// of materials is at its limit.
void GUI_CommanderWindow::OnClickPiece(Equipment::Piece& piece) {
    const ObjID id = piece.id;
    if (id == m_at.upgraded) return;
    if (IsUpgrading() && !CanBeUsedUp(id)) {
        return void(ToastMessage::Show(Util::Text("E_EQUIP_CMD_CONSUME_IMPOSSIBLE")));
    }
    ForgetMarksOf({id});
    if (!IsUpgrading()) {
        OpenPiece(id);
    } else if (std::erase(m_at.materials, id) > 0) {
        // The selection is no longer the one that the button made, so the button offers to select
        // again.
        m_hasSelectedAll = false;
    } else if (GrowthOf(m_at.upgraded, m_at.materials).isFull) {
        ToastMessage::Show(Util::Text("EQUIPMENT_COMMAMDER_UPGRADE_FULLGAUGE_ER"));
    } else if (std::ssize(m_at.materials) < COMMON_CONST_INFO::EQUIPMENT_UPGRADE_MATERIAL_COUNT_MAX) {
        // At the limit the click changes no material and gives no message.
        m_at.materials.push_back(id);
    }
    ShowEquipment();
}

// Remembers the piece so that ShowPieces can highlight it and BeginEquipment can open it again.
void GUI_CommanderWindow::OpenPiece(const ObjID& piece) {
    m_at.piece = piece;
    Open<GUI_EquipmentProductionInfo>({.piece = piece, .onEnd = {this, &GUI_CommanderWindow::OnPieceClosed}});
}
void GUI_CommanderWindow::OnPieceClosed(const ObjID& piece, GUI_EquipmentProductionInfo::End end) {
    using enum GUI_EquipmentProductionInfo::End;
    // The popup can close after this window has, and then there is no page left to update.
    if (!IsOpened()) return;
    const auto held = User::EquipInventoryContainer().GetData(piece);
    m_at.piece = {};
    // Choosing the place of the piece dims pieces for other places and puts the fitting ones on
    // top. held is null if the piece has left the inventory.
    if (end == Exchange && held) m_at.place = held->Pos;
    // Replaces m_at as a whole, so the chosen place and the materials of an earlier upgrade are
    // gone too.
    if (end == Upgrade && CanGrow(piece)) m_at = {.page = Page::Equipment, .upgraded = piece};
    // Comes after the changes to m_at because BeginEquipment reads them. With any other end, only
    // the highlight goes away.
    if (end == Exchange || end == Upgrade) BeginEquipment();
    Refresh();
}

// The filter for selecting many pieces at once. If none of its options is chosen, every piece passes.
static bool Passes(int mask, std::int64_t option) {
    // Bit n stands for option n: mask 5, binary 101, lets options 0 and 2 pass. The range check
    // comes first because shifting by a negative number or by 32 is undefined.
    return mask == 0 || (option >= 0 && option < 32 && (mask >> option & 1) != 0);
}
// Selects materials that pass the filter, or cancels the selection. On cancel nothing is
// collected, so found stays empty, and the same lines below then clear both the materials and the
// flag.
void GUI_CommanderWindow::OnClickSelectAll() {
    const auto most = static_cast<std::size_t>(COMMON_CONST_INFO::EQUIPMENT_UPGRADE_MATERIAL_COUNT_MAX);
    std::vector<Ptr<const EquipmentItemObj>> found;
    if (!m_hasSelectedAll) {
        for (const ObjID& id : User::EquipInventoryContainer().GetUninstalledEquipmentIDs()) {
            const auto piece = User::EquipInventoryContainer().GetData(id);
            // Tiers count from 1 but options from 0, hence the minus 1, while the level is used as
            // it is. The set option comes from the last digit of the group: 23 gives option 2.
            // Group 20 gives -1, which passes only without a set filter.
            if (found.size() < most && id != m_at.upgraded && CanBeUsedUp(id) &&
                Passes(LocalData::SaveEquipmentFilterTier, piece->Tier - 1) &&
                Passes(LocalData::SaveEquipmentFilterClass, piece->Level) &&
                Passes(LocalData::SaveEquipmentFilterSet, piece->SetGroup % 10 - 1)) {
                found.push_back(piece);
            }
        }
        // Returns before anything is cleared, so materials picked by hand stay if no piece passes.
        if (found.empty()) return void(ToastMessage::Show(Util::Text("E_EQUIP_CMD_ENHANCE_NONE")));
    }
    // The minus signs put high tiers and levels first, and the set group then rises. Tier 3 level
    // 1 gives (-3, -1) and comes before tier 2 level 4 with (-2, -4).
    std::ranges::stable_sort(
        found, {}, [](const auto& piece) { return std::tuple(-piece->Tier, -piece->Level, piece->SetGroup); });
    m_hasSelectedAll = !found.empty();
    m_at.materials.clear();
    for (const auto& piece : found) {
        // Checked before each piece is added, so the piece that fills the gauge is still taken and
        // those after it are spared.
        if (GrowthOf(m_at.upgraded, m_at.materials).isFull) break;
        m_at.materials.push_back(piece->MyObjID);
    }
    ForgetMarksOf(m_at.materials);
    ShowEquipment();
}
void GUI_CommanderWindow::OnClickFilter() {
    Open<GUI_EquipFilterPopup>({.onClosed = {this, &GUI_CommanderWindow::OnFilterClosed}});
}
// A changed filter leaves the chosen materials alone and counts from the next selection on; only a
// reset drops them. The redraw also updates the check mark on the filter button.
void GUI_CommanderWindow::OnFilterClosed(bool isReset) {
    if (isReset) m_at.materials.clear();
    if (isReset) m_hasSelectedAll = false;
    ShowEquipment();
}
void GUI_CommanderWindow::OnClickMake() {
    // Reached through a click on the disabled button, which BindEquipment allows for this tooltip.
    if (!HasWorkshop()) {
        return void(Util::OpenToolTip("", Util::Text("COMMON_ITEM_CRAFT_ERROR_DESC"),
                                      {.position = Vec2(equipment.pieces->m_btnMakeEquipment->object().position()),
                                       .positionOffset = {0, 40},
                                       .direction = Util::TIP_DIRECTION::DOWN_ONLY_CONTENT_REVERSE}));
    }
    // Saves m_at, with the chosen place, as the history entry for this window before the
    // laboratory opens and the window closes.
    HistoryManager::Instance().Push_History<GUI_CommanderWindow>(m_at);
    Open<GUI_EquipmentLaboratoryWindow>(
        {.set = COMMON_ITEM_EQUIP_INFO::Instance().GetSetGroupByPos(m_at.place), .place = m_at.place});
    Close();
}
void GUI_CommanderWindow::ForgetMarks() {
    const auto marks = User::NewMarkContainer().GetCollection(EnumNewMark::CommanderEquipment);
    const std::vector<ObjID> ids(marks.begin(), marks.end());
    if (!ids.empty()) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(ids);
}

// The worn pieces

void GUI_CommanderWindow::ShowWorn() {
    const auto& worn = User::EquipmentSlotContainer();
    std::vector<Equipment::WornSet> rows;
    for (const std::int64_t set : COMMON_ITEM_EQUIP_INFO::Instance().GetRepoCommanderSetGroup()) {
        if (set == 0) continue;  // pieces without a set
        const auto buff = worn.GetSetBuffInfo(static_cast<std::int32_t>(set));
        // Places count on through the sets: the first row starts at 1, the second at 7, the third
        // at 13. Set 0 is skipped before this and takes no numbers.
        Equipment::WornSet row{.set = set, .firstPlace = std::ssize(rows) * Equipment::kPlaces + 1};
        row.level = buff.level;
        row.isActive = buff.isActive;
        for (int i = 0; i < Equipment::kPlaces; ++i) {
            const ObjID id = worn.GetIDByPos(row.firstPlace + i);
            // An unfilled place keeps its empty id, by which the block knows to show the button
            // for an empty slot.
            if (!id.IsEmpty()) row.places[static_cast<std::size_t>(i)] = {id, ItemSlotEquipment::Of(id)};
        }
        rows.push_back(std::move(row));
    }
    equipment.worn->sheetEquipment->ShowItems<Equipment::SetBlock>(std::move(rows), &Equipment::WornSet::set);
}
void Equipment::SetBlock::OnInitialized() {
    NotifyOnClick(btnSetBuff, kSetBuff);
    // The empty button and the slot on the same place send the same number. OnClickWorn tells them
    // apart by whether the row has a piece there.
    for (int i = 0; i < kPlaces; ++i) {
        const auto place = static_cast<std::size_t>(i);
        NotifyOnClick(listBtnSlotEmpty[place], i);
        NotifyOnClick(listSlot[place]->btnItemSlot, i);
    }
}
void Equipment::SetBlock::OnUpdatedBlock(const WornSet& row) {
    const auto* const look = COMMON_ITEM_EQUIP_SET_INFO::Instance().GetSETGROUP(row.set);
    lblSetBuffName->text = look ? Util::Text(look->Name) : std::string();
    Util::SpriteTo(sprSetBuffIcon, look ? look->IconSpriteKey : std::string_view());
    for (std::size_t i = 0; i < kPlaces; ++i) {
        const bool isFilled = !row.places[i].piece.IsEmpty();
        Show(listBtnSlotEmpty[i], !isFilled);
        Show(listSlot[i].wrapper, isFilled);
        if (isFilled) listSlot[i]->MakeEquipment(row.places[i].look);
    }
    activation.Show(row.isActive ? "FX_UI_EQUIPMENTPRESET_ACTIVATION" : "");
    // Looked up after Show, because the animator is searched for below the place where the effect
    // is shown.
    auto* const animator = GetComponentRecursive<Animator>(*activation.at);
    // There are states for levels 0 to 4 only: level 3 plays the one ending in "_03". The default
    // level -1 plays none.
    if (animator && row.level >= 0 && row.level <= 4) {
        AnimatorExtension::Play(animator, "fx_ui_equipmentpreset_activation_0" + std::to_string(row.level), false);
    }
}
void Equipment::SetBlock::Play(const PutOn& putOn) {
    for (int i = 0; i < kPlaces; ++i) {
        const ItemSlot& slot = listSlot[static_cast<std::size_t>(i)];
        // If the set's buff rises, all six places play the effect. Otherwise it is only the
        // changed place: in a row that starts at 7, place 9 is index 2.
        if (!putOn.raisesSet && GetItemData()->firstPlace + i != putOn.place) continue;
        slot->SetEffect(false);  // stops an earlier effect
        slot->SetEffect(true);
        slot->BindEffect(putOn.raisesSet ? "FX_UI_EQUIPMENT_SETEFFECT" : "FX_UI_EQUIPMENT_EQUIP");
    }
}
// Turns the effects off with the block, so that none is left over when it is used again.
void Equipment::SetBlock::onDisable() {
    for (const ItemSlot& slot : listSlot) slot->SetEffect(false);
}

void GUI_CommanderWindow::OnClickWorn(Equipment::WornSet& row, int place) {
    SoundManager::Play_SFX(kClickSound);  // buttons in rows make no sound of their own
    // Has to come before the array access, because kSetBuff is one past the last place and at()
    // would throw.
    if (place == Equipment::SetBlock::kSetBuff) return void(Open<GUI_EquipmentEffectPopup>({.set = row.set}));
    const ObjID piece = row.places.at(static_cast<std::size_t>(place)).piece;
    // An empty place becomes the chosen one, as a number counted through all sets: 7 + 2 is 9.
    // Clicking a worn piece removes the choice.
    m_at.place = piece.IsEmpty() ? row.firstPlace + place : 0;
    if (!piece.IsEmpty()) OpenPiece(piece);
    ShowEquipment();
    // The list was just sorted with the fitting pieces first, so they are at the top.
    equipment.pieces->m_sheetContents->SetViewPositionToItemAt(0);
}

// A set buff that was added or changed counts as raised, and any other state leaves the effect to
// the single place.
Equipment::PutOn::PutOn(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed)
    : set(changed.kCurrInfo.SetGroup),
      place(changed.kCurrInfo.Pos),
      raisesSet(changed.eStateSetGroupBuff == DATA_BASE_INFO_EQUIPMENT_SLOT::State::INSERT ||
                changed.eStateSetGroupBuff == DATA_BASE_INFO_EQUIPMENT_SLOT::State::MODIFY) {}

void GUI_CommanderWindow::OnPutOn(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed) {
    // On another page or during an upgrade the worn sets aren't shown, so there is nothing to play
    // the effect on.
    if (m_at.page != Page::Equipment || IsUpgrading()) return;
    // Only a piece that was put on has an effect; other changes of the slot are ignored.
    if (changed.eStateEquip != DATA_BASE_INFO_EQUIPMENT_SLOT::State::INSERT) return;
    m_effect.stop();
    m_effect = run(PlayPutOn(Equipment::PutOn(changed)));
}
// Takes its argument by value because the routine goes on after the caller's temporary is gone.
Routine GUI_CommanderWindow::PlayPutOn(Equipment::PutOn putOn) {
    co_await seconds(0.15);
    UISheet& sets = *equipment.worn->sheetEquipment;
    const int row =
        sets.FindItemIndexByData<Equipment::WornSet>([&](const auto& each) { return each.set == putOn.set; });
    // The row is scrolled into view and the sheet updated before its block is asked for. The block
    // can still be null, and then no effect plays.
    sets.SetViewPositionToItemAt(row);
    sets.UpdateAllItems();
    if (auto* const block = sets.GetSheetBlockHandler<Equipment::SetBlock>(row)) block->Play(putOn);
}

// Upgrading a piece with others

void GUI_CommanderWindow::EndUpgrade() {
    // Keeps just the page and the piece, which moves from upgraded to piece so that BeginEquipment
    // opens its popup. With upgraded empty, the next ShowEquipment doesn't end the upgrade a
    // second time.
    m_at = {.page = Page::Equipment, .piece = m_at.upgraded};
    BeginEquipment();
    Refresh();
}

void GUI_CommanderWindow::ShowUpgrade() {
    if (m_isUpgraded) return;  // PlayUpgrade shows the result at the right moment
    ShowGrowth();
    ShowMaterials(false);
}
// Shows the piece as it is now and, through GrowthOf, as it would be with the chosen materials.
void GUI_CommanderWindow::ShowGrowth() {
    const auto piece = User::EquipInventoryContainer().GetData(m_at.upgraded);
    if (!piece) return;
    const Equipment::Upgrade& panel = *equipment.upgrade;
    (*panel.m_ItemSlot)->MakeEquipment(piece->MyObjID);
    panel.m_lblTitle->text = Util::GetEquipmentName(piece->MyObjID);
    panel.m_lblTitleTier->text = Util::MakeEquipmentLVText(piece->Level, true);

    const EquipmentGrowth growth = GrowthOf(piece->MyObjID, m_at.materials);
    const EquipmentLevels levels(piece->Kind());
    levels.ShowNames(panel.m_arrTierName, panel.m_arrTierBar);
    levels.Select(piece->Level, panel.m_arrTierSelected);
    // This call fills only the bar for the present exp; the labels come from the second call, so
    // they follow the expected level.
    levels.ShowExp(piece->Level, piece->Exp, nullptr, nullptr, panel.m_barExpOrigin);
    levels.ShowExp(growth.level, growth.exp, panel.m_lblTierCurr, panel.m_lblTierNext, panel.m_barExpAdd);
    // If the materials lead to a higher level, the other bar shows exp within that level, and the
    // present exp would not fit on the same scale.
    if (growth.level > piece->Level) panel.m_barExpOrigin->value = 0;
    SetUsable(panel.m_btnUpgrade, CanGrow(piece->MyObjID) && !m_at.materials.empty());
}
void GUI_CommanderWindow::ShowMaterials(bool areUsedUp) {
    constexpr int kFewest = 6;
    const int most = COMMON_CONST_INFO::EQUIPMENT_UPGRADE_MATERIAL_COUNT_MAX;
    const auto count = static_cast<int>(m_at.materials.size());
    // One cell more than the materials, as room for the next, but no more than the limit and no
    // fewer than six: 0 materials give 6 cells, and 8 give 9 if the limit allows. Unlike
    // std::clamp, this also holds for a limit below six.
    std::vector<Equipment::Material> cells(static_cast<std::size_t>(std::max(kFewest, std::min(count + 1, most))));
    for (int i = 0; i < std::ssize(cells); ++i) {
        Equipment::Material& cell = cells[static_cast<std::size_t>(i)];
        cell = {.cell = i, .isUsedUp = areUsedUp && i < count};
        // A cell that is used up stays without a piece, so its slot is hidden and only the effect
        // is seen.
        if (!areUsedUp && i < count) cell.piece = m_at.materials[static_cast<std::size_t>(i)];
    }
    UISheet& sheet = *equipment.upgrade->m_sheetMaterials;
    sheet.ShowItems<Equipment::MaterialBlock>(std::move(cells), &Equipment::Material::cell);
    sheet.SetViewPositionToItemAt(sheet.ItemCount() - 1);
}
void Equipment::MaterialBlock::OnUpdatedBlock(const Material& material) {
    Show(m_ItemSlot->wrapper, !material.piece.IsEmpty());
    if (!material.piece.IsEmpty()) (*m_ItemSlot)->MakeEquipment(material.piece);
    effect.Show(material.isUsedUp ? "FX_UI_EQUIPUPGRADE_EQUIP_MATERIAL" : "");
}
void GUI_CommanderWindow::OnClickMaterial(Equipment::Material& material) {
    // An empty cell has an empty id, which is not among the materials, so clicking it does
    // nothing.
    if (std::erase(m_at.materials, material.piece) == 0) return;
    m_hasSelectedAll = false;
    ShowEquipment();
}

void GUI_CommanderWindow::OnClickUpgrade() {
    // Checked again here because the inventory may have changed since the button was drawn. The
    // effect doesn't start here but in OnUpgraded, when the result is reported.
    if (m_at.materials.empty() || !CanGrow(m_at.upgraded)) return;
    AskOnce<proto::GS_COMMANDER_EQUIP_UPGRADE_ACK>(SendHandle::SendGS_COMMANDER_EQUIP_UPGRADE_REQ, m_at.upgraded,
                                                   m_at.materials);
}
void GUI_CommanderWindow::OnUpgraded(const UI_COMMANDER_EQUIPMENT_UPGRADE& upgraded) {
    // A result for a piece that is no longer the one on the panel plays no effect.
    if (upgraded.equipmentObjID != m_at.upgraded) return;
    m_effect.stop();
    m_effect = run(PlayUpgrade(upgraded.currLV > upgraded.prevLV));
}
Routine GUI_CommanderWindow::PlayUpgrade(bool isNewLevel) {
    // Lives as long as the routine, so it also covers the waits between the steps.
    const Held held{Hold::Touches};
    const char* const state = isNewLevel ? "gui_commanderwindow_equip_upgrade" : "gui_commanderwindow_equip_normal";
    equipment.upgrade->m_animator->play(state, 0, 0.001f);
    // Set before the first wait. Inventory messages that arrive meanwhile then neither redraw the
    // panel too early nor end the upgrade.
    m_isUpgraded = true;
    ShowMaterials(true);
    m_hasSelectedAll = false;
    // The bars change only after this wait, which is longer for a new level to suit its animation.
    co_await seconds(isNewLevel ? 1.3 : 0.4);
    ShowGrowth();
    co_await seconds(1);
    // Must be cleared before the last step, since ShowUpgrade draws nothing while it is set.
    m_isUpgraded = false;
    // A piece that can still grow stays on the panel for the next round; otherwise the page goes
    // back to the worn sets.
    CanGrow(m_at.upgraded) ? ShowEquipment() : EndUpgrade();
}

}  // namespace game
