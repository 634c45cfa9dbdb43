/*
 * Turns a fixed table of sections into one flat list of title rows and march rows for a single
 * sheet. ShowAll rebuilds that list when the field tasks change or a section is folded, while a
 * tick of one second merely redraws the rows in view, so that their timers run. The fold flags are
 * kept in the window by section and so outlast a rebuild. A row's buttons report a number, which
 * OnClickRow turns into a request, a mute or a jump to one end of the march.
 */
#include "ui/field/GUI_UserFieldBattleWindow.h"

#include <algorithm>

#include "core/time/TimeCheck.h"
#include "data/local/FTLocalOptions.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/BattleLists.h"
#include "requests/Field.h"
#include "ui/base/GUI_BuffPopup.h"
#include "ui/main/GUI_AlertBgScreen.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

struct Section {
    std::string_view titleKey;
    std::vector<UserBattle> lists;
};
// The order here is the order on the screen. A section's index is also its Title::section and its
// place in m_isFolded.
static const std::vector<Section> kSections = {
    {"COMMON_POPUP_OBSERVE_SITUATION_TITLE_01", {UserBattle::ScoutFromMe, UserBattle::ScoutToMe}},
    {"COMMON_UI_FIELD_RESOURCE_BUTTON_ATTACK",
     {UserBattle::AttackFromMe, UserBattle::AttackToMe, UserBattle::InvaderEvent}},
    {"COMMON_HERO_STATE_DEFENSE_SUPPORT", {UserBattle::SupportToMe}},
    {"COMMON_POPUP_SITUATION_GUILD_TITLE", {UserBattle::AttackToGuildBuilding}},
};

std::string GUI_UserFieldBattleWindow::MainTitle() const {
    return Util::Text("COMMON_POPUP_OBSERVE_SITUATION_TITLE");
}
void GUI_UserFieldBattleWindow::OnBuilt() {
    using Me = GUI_UserFieldBattleWindow;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_FIELDTASK});
    BindControlEvent(btnUseShield, [] { Open<GUI_BuffPopup>(); });
    BindSheetEvent(sheetUserBattle, eSheetEvent::ItemNotify, &Me::OnFold);
    // Both handlers listen to the same event; the type of item they take, Title or ItemData, tells
    // them apart.
    BindSheetEvent(sheetUserBattle, eSheetEvent::ItemNotify, &Me::OnClickRow);
    Every(1s, &Me::PassTime);
}
void GUI_UserFieldBattleWindow::OnOpened(const Param&) {
    // ShowAll indexes this by section, so it must hold a flag for each section before rows are
    // drawn. A new opening starts with all sections unfolded.
    m_isFolded.assign(kSections.size(), false);
    sheetUserBattle->ClearAllItems();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
}

// The march that arrives last comes first.
static std::vector<GUI_UserFieldBattleWindow::ItemData> MarchesOf(const Section& section) {
    std::vector<GUI_UserFieldBattleWindow::ItemData> rows;
    for (const UserBattle list : section.lists) {
        // AttackFromMe gives isFromMe and no warning, AttackToMe gives a warning, and SupportToMe
        // gives neither, since support is not the player's own march but isn't hostile.
        const bool isFromMe = list == UserBattle::ScoutFromMe || list == UserBattle::AttackFromMe;
        for (const auto& march : Util::GetUserBattleList(list)) {
            rows.push_back({march, isFromMe, !isFromMe && list != UserBattle::SupportToMe});
        }
    }
    // The lists of a section are sorted together, so own and foreign scouts mix. End times 300,
    // 500, 400 become 500, 400, 300; equal ones keep the order of the lists.
    std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row.march->EndTime; });
    return rows;
}
void GUI_UserFieldBattleWindow::ShowAll() {
    std::vector<std::variant<Title, ItemData>> rows;
    for (std::size_t i = 0; i < kSections.size(); ++i) {
        // The title is added for a folded section too, or nothing would be left to unfold it with.
        rows.push_back(Title{i, kSections[i].titleKey, !m_isFolded[i]});
        if (m_isFolded[i]) continue;
        for (ItemData& row : MarchesOf(kSections[i])) rows.emplace_back(std::move(row));
    }
    // Neither key depends on the position in the list, which shifts with a fold or a new march.
    const Overloaded key{[](const Title& title) { return title.section; },
                         [](const ItemData& row) { return row.march->MyObjID; }};
    sheetUserBattle->ShowItems<TitleBlock, Block>(std::move(rows), key);
}
void GUI_UserFieldBattleWindow::OnFold(Title& title) {
    SoundManager::Play_SFX(kClickSound);
    // title.isOpen is the state before the touch: an open title sets the flag to true, and ShowAll
    // then builds it with isOpen false.
    m_isFolded[title.section] = title.isOpen;
    ShowAll();
}
void GUI_UserFieldBattleWindow::TitleBlock::OnUpdatedBlock(const Title& title) {
    lbl_Title->text = Util::Text(title.textKey);
    Show(spr_Toggle_Folded, title.isOpen);  // the sprites are named after what a touch does
    Show(spr_Toggle_Opened, !title.isOpen);
}

// A row

static bool IsMuted(const FieldTaskObj& march) {
    // A march without stored options counts as not muted.
    const auto* const options = FTLocalOptions::Get(march.MyObjID.DatabaseID());
    return options && options->AlarmMute != 0;
}
static std::string StateText(const FieldTaskObj& march) {
    // The first match wins, so a scout still on its way reads as moving and gets the scouting text
    // later.
    if (march.IsGotoTarget()) return Util::Text("COMMON_UI_BOARD_TROOP_MOVE");
    if (march.IsScout()) return Util::Text("COMMON_POPUP_OBSERVE_SITUATION_TITLE_01");
    if (march.IsBattleState()) return Util::Text("COMMON_UI_BOARD_TROOP_BATTLE");
    const bool isWaiting = march.IsInvaderEvent() ? march.IsInvaderWait() : march.IsRallyWait();
    return isWaiting ? Util::Text("COMMON_UI_BOARD_TROOP_ASSEMBLE") : "";
}
void GUI_UserFieldBattleWindow::Block::OnInitialized() {
    NotifyOnClick(ally->btn_Position, kGoToAlly);
    NotifyOnClick(enemy->btn_Position, kGoToEnemy);
    NotifyOnClick(btn_TroopInfo, kTroops);
    NotifyOnClick(btn_AlarmMuteOption, kMute);
    btn_AlarmMuteOption->allowOnClickEventWhenDisabled = true;  // a click then says that the alarm is muted already
}
void GUI_UserFieldBattleWindow::Block::OnUpdatedBlock(const ItemData& item) {
    const FieldTaskObj& march = *item.march;
    const std::string state = StateText(march);
    lbl_Title->text = state;
    if (march.IsBattleState()) {  // shows the time since the battle began
        lbl_TimedTask->text = state + " " + Util::GameTimeSpanToDigitalString(march.BeginTime, {.absolutely = true});
        progress_TimedTask->value = 0;
    } else {  // late marches count on below zero
        const auto passed = static_cast<double>(GameTimer::Now().count() - march.BeginTime);
        lbl_TimedTask->text = state + " " + Util::GameTimeSpanToDigitalString(march.EndTime);
        // A duration of zero would divide by zero, so it counts as arrived. With a duration of
        // 400, 100 passed gives 0.25, and 500 passed gives 1.25, cut to 1 for a late march.
        progress_TimedTask->value =
            march.Duration() == 0
                ? 1
                : std::clamp(static_cast<float>(passed / static_cast<double>(march.Duration())), 0.f, 1.f);
    }
    // The ally's side is the start of the player's own march but the target of a foreign one, and
    // the enemy's side is the reverse. OnClickRow picks the end to jump to by the same rule.
    ally->Show(march, !item.isFromMe, false);
    enemy->Show(march, item.isFromMe, true);
    go_Arrow->localRotation = fromEuler({0, 0, item.isFromMe ? 0 : 180});
    Show(go_Warning, item.isWarning);
    Show(btn_TroopInfo, !march.IsScout() && march.IsAllyTask());
    const bool isMuted = IsMuted(march);
    Show(btn_AlarmMuteOption, march.OwnerID != User::ObjID());
    SetUsable(btn_AlarmMuteOption, !isMuted);
    btn_AlarmMuteOption->SetTitleText(
        Util::Text(isMuted ? "COMMON_POPUP_SITUATION_SKIP_BUTTON_END" : "COMMON_POPUP_SITUATION_SKIP_BUTTON"));
}

void GUI_UserFieldBattleWindow::OnClickRow(ItemData& item, int button) {
    // Copied out of the row because it is still needed after Close().
    const auto march = item.march;
    switch (button) {
        case Block::kTroops:
            return void(SendHandle::SendGS_FIELD_TASK_INFO_REQ(march->MyObjID));
        case Block::kMute:
            if (IsMuted(*march)) return void(ToastMessage::Show(Util::Text("E_COMMON_POPUP_SITUATION_SKIP_BUTTON")));
            FTLocalOptions::Set(march->MyObjID.DatabaseID(), [](auto& options) { options.AlarmMute = 1; });
            // Redraws the button as muted now instead of at the next tick. The option is stored
            // before this and before the alert screen is checked, so both see the new value.
            PassTime();
            return GUI_AlertBgScreen::CheckOpenAlertScreen();
        default: {
            // For the player's own march the enemy button leads to the target. For a foreign one
            // the enemy button leads to the start, and the ally button, false == false, to the
            // target.
            const bool toTarget = (button == Block::kGoToEnemy) == item.isFromMe;
            Close();
            GoToSide(*march, toTarget, false);
        }
    }
}

static const Named<GUI_UserFieldBattleWindow> s_named;

}  // namespace game
