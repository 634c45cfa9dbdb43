/*
 * Shows one slot of tactics at a time, as a tree for the chosen branch and the points left in all
 * three. m_slot is the slot on view and may differ from the selected slot in the preset container,
 * which is the one that counts. Begin sets m_slot, OnSlotChosen changes it, and the tree, the
 * labels, the reset and the activation all use it. Reset and activation first ask the player, then
 * send a request, and leave the shown data to later updates.
 */
#include "ui/player/GUI_CommanderTacticsWindow.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_CDR_UI_TECHTREE_BATTLE_INFO.h"
#include "data/tables/CLIENT_CDR_UI_TECHTREE_GROW_INFO.h"
#include "data/tables/CLIENT_CDR_UI_TECHTREE_OPERATION_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/items/InventoryContainer.h"
#include "net/NetGame.h"
#include "net/proto/GS_COMMANDER.h"
#include "requests/FunnelLog.h"
#include "requests/Heroes.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_TacticsPopups.h"

namespace game {

// Ties a tab to the category of its tactics, the points they cost and the key of its title.
struct TacticsBranch {
    eLabCategory category;
    EnumResourcePoint points;
    const char* nameKey;
};
// The position in this array is the number of the tab, so it must keep the order Battle, Growth,
// Control. BranchOf returns such a position and TreeOf expects one.
static constexpr TacticsBranch kBranches[] = {
    {eLabCategory::CommanderBattle, EnumResourcePoint::CommanderBattleAttribute, "COMMANDER_LAB_A000_NAME"},
    {eLabCategory::CommanderGrow, EnumResourcePoint::CommanderGrowthAttribute, "COMMANDER_LAB_B000_NAME"},
    {eLabCategory::CommanderOperation, EnumResourcePoint::CommanderControlAttribute, "COMMANDER_LAB_C000_NAME"},
};
static const IClientQDTTechTree& TreeOf(int branch) {
    if (branch == GUI_CommanderTacticsWindow::Battle) return CLIENT_CDR_UI_TECHTREE_BATTLE_INFO::Instance();
    if (branch == GUI_CommanderTacticsWindow::Growth) return CLIENT_CDR_UI_TECHTREE_GROW_INFO::Instance();
    // Takes Control as well as any number that is not Battle or Growth.
    return CLIENT_CDR_UI_TECHTREE_OPERATION_INFO::Instance();
}
static int BranchOf(std::int32_t kind) {  // the first branch if the tactic is in none
    const auto* const row = COMMON_LAB_INFO::Instance().GetTABLE(kind, 1);
    const auto* const found = std::ranges::find_if(kBranches, [&](const TacticsBranch& branch) {
        // Without a table row the test fails for each branch, so the search ends at the end of the
        // array and the caller gets 0.
        return row && static_cast<eLabCategory>(row->Category) == branch.category;
    });
    return found == std::end(kBranches) ? 0 : static_cast<int>(found - kBranches);
}

std::string GUI_CommanderTacticsWindow::MainTitle() const {
    return Util::Text("COMMANDER_BUTTON_02");
}

void GUI_CommanderTacticsWindow::OnBuilt() {
    using Me = GUI_CommanderTacticsWindow;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_COMMANDER_ABILITY, ID::DATA_BASE_INFO_RESOURCEPOINT});
    tabs.Bind(this, &Me::OnTab);
    tree.Bind(*this);
    BindControlEvent(btnExecReset, &Me::OnClickReset);
    BindControlEvent(btnOpenPreset, &Me::OnClickSlots);
    BindControlEvent(btnActivePreset, &Me::OnClickActivate);
    ReceiveGameEvent(&Me::OnLearned);
}
void GUI_CommanderTacticsWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
}
void GUI_CommanderTacticsWindow::Begin() {
    // Set before the tab is chosen, since OnTab builds the tree from m_slot. A new parameter
    // therefore also returns the view to the slot that counts.
    m_slot = User::CommanderPresetContainer().SelectedSlotNo();
    tabs.Select(BranchOf(m_param.kind));
    // Comes after the choice of the tab, so that the move is made in the tree of the tactic's own
    // branch.
    tree.MoveTo(static_cast<std::uint64_t>(m_param.kind), false, EnumScrollMode::Animated);
}
void GUI_CommanderTacticsWindow::OnClosed(bool) {
    constexpr std::int64_t kSpent = 304'160;
    const auto& presets = User::CommanderPresetContainer();
    std::vector<std::int64_t> spent;
    // The namespace is needed because the enum of the class has a kBranches too, which is the
    // number of tabs and would hide this array.
    for (const TacticsBranch& branch : game::kBranches) {
        // Reports the points spent in the selected slot, even if the player was looking at another
        // one when he closed the window.
        spent.push_back(presets.GetSlotConsumePoint(presets.SelectedSlotNo(), branch.points));
    }
    Util::SendFunnelLog(kSpent, std::move(spent));
}

void GUI_CommanderTacticsWindow::OnTab(int branch) {
    // Each call makes a new CommanderTechs for the current slot. This is why a change of slot has
    // to go through here, even though the tab stays the same.
    tree.Show(TreeOf(branch), std::make_shared<CommanderTechs>(m_slot));
}
void GUI_CommanderTacticsWindow::ShowAll() {
    tree.Refresh();
    for (std::size_t i = 0; i < std::size(game::kBranches); ++i) {
        const auto& [category, points, nameKey] = game::kBranches[i];
        const std::string name = Util::Text(nameKey);
        // The same index serves the array, the tabs and the labels, so all three must have the
        // same order.
        tabs.Tab(static_cast<int>(i))->SetTitleText(name);
        m_lblCategories[i]->text =
            name + "(" +
            Util::MakeAmountString(GetCommanderSpecialPointRemainAmount(points, m_slot), {.fullset = true}) + ")";
    }
    // The button to activate the slot and the text under the same condition replace each other: a
    // slot that already counts can't be activated again.
    const bool counts = m_slot == User::CommanderPresetContainer().SelectedSlotNo();
    Show(btnActivePreset, !counts);
    Show(lblPresetDesc, counts);
}
void GUI_CommanderTacticsWindow::OnLearned(const DATA_BASE_INFO_COMMANDER_PRESET& learned) {
    // Plays the effect only for updates marked as a change.
    if (learned.IsChange()) tree.PlayComplete(static_cast<std::uint64_t>(learned.Kind));
}

// Slots

void GUI_CommanderTacticsWindow::OnClickReset() {
    NetGame& session = NetGame::Instance();
    if (const int waiting = session.Requests().Latest(ePACKET_ID::GS_COMMANDER_PRESET_INITIALIZE_ACK)) {
        return session.RemindOfRequest(waiting);  // the first reset may use up the item that pays for the next
    }
    const int kind = COMMON_CONST_INFO::COMMANDER_TACTICS_RESET_ITEM;
    const ObjID item(EnumCategory::Item, kind), gold(EnumCategory::Resource, EnumResourcePoint::Gold);
    ObjID price = item.ModValue1(1);
    const auto* const row = COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::uint64_t>(kind));
    // One reset item pays if the player has one. Otherwise the price becomes the gold listed in
    // that item's own Consumptions: with no item and a listed cost of 500 gold, the box shows 500.
    // If there is no row or no gold in it, the price stays empty.
    if (User::InventoryContainer().GetItemCount(item.ContentID()) < 1) {
        price = {};
        for (const ObjID& cost : row ? row->Consumptions : List<ObjID>()) {
            if (cost.ContentID() == gold.ContentID()) price = cost;
        }
    }
    const bool isGold = price.Category() == EnumCategory::Resource;
    MessageBox::ShowItemCountConfirm(Util::Text("COMMANDER_POPNAME_03"), Util::Text("COMMANDER_POPSTRING_03"),
                                     isGold ? "SPR_REQUIERMENT_GOLD" : Util::GetIconSpriteKey(price.ContentID()),
                                     price.Value1(), {this, &GUI_CommanderTacticsWindow::OnReset}, true);
}
void GUI_CommanderTacticsWindow::OnReset(const MessageBox::Feedback& answer) {
    // The answer arrives later, so the window may have been closed in the meantime.
    if (!answer.Yes() || !IsOpened()) return;
    const auto isSpent = [this](const TacticsBranch& branch) {
        return User::CommanderPresetContainer().GetSlotConsumePoint(m_slot, branch.points) > 0;
    };
    // A slot without spent points in any branch has nothing to reset, so the player gets a message
    // and no request is sent.
    if (std::ranges::any_of(game::kBranches, isSpent)) {
        AskOnce<proto::GS_COMMANDER_PRESET_INITIALIZE_ACK>(SendHandle::SendGS_COMMANDER_PRESET_INITIALIZE_REQ, m_slot);
    } else {
        ToastMessage::Show(Util::Text("COMMON_UI_MESSAGE_RESET_FAILED_ATTRIBUTE"));
    }
}

void GUI_CommanderTacticsWindow::OnClickSlots() {
    Open<GUI_TacticsPresetPopup>({.slot = m_slot, .onChosen = {this, &GUI_CommanderTacticsWindow::OnSlotChosen}});
}
void GUI_CommanderTacticsWindow::OnSlotChosen(int slot) {
    if (slot == m_slot || !IsOpened()) return;
    m_slot = slot;
    // The tree must be rebuilt for the new slot before ShowAll refreshes it and writes the
    // remaining points.
    OnTab(tabs.Selected());
    ShowAll();
}
void GUI_CommanderTacticsWindow::OnClickActivate() {
    MessageBox::Show(Util::Text("COMMANDER_POPNAME_04"), Util::Text("COMMANDER_POPSTRING_04"), MessageBox::OkCancel,
                     {this, &GUI_CommanderTacticsWindow::OnActivate});
}
void GUI_CommanderTacticsWindow::OnActivate(const MessageBox::Feedback& answer) {
    // Sends the slot on view at the time of the answer. Nothing is changed here; SelectedSlotNo
    // goes on telling which slot counts.
    if (answer.Yes() && IsOpened()) SendHandle::SendGS_COMMANDER_MODIFY_SHAPE_REQ(0, m_slot, 0, "");
}

static const Named<GUI_CommanderTacticsWindow> s_named;

}  // namespace game
