/*
 * Checks what the player must settle before he moves to another server, shows the price, and sends
 * the request after a confirmation. kConditions is the core: the list, the move button and the
 * clicks on rows all use it, matched to the table's texts by kind. A click on an unmet row runs
 * its settle method and, if that succeeds, closes this popup and those below it. For some places a
 * history entry is left behind, from which Begin later rebuilds the globe and both popups.
 */
#include "ui/field/GUI_ServerRequirementsInfoPopup.h"

#include <algorithm>

#include "core/FieldMove.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/ChronicleHelper.h"
#include "model/field/BattleLists.h"
#include "model/field/Field.h"
#include "model/items/InventoryContainer.h"
#include "model/mail/MailContainer.h"
#include "model/player/ServerListManager.h"
#include "model/troops/SquadContainer.h"
#include "net/Error.h"
#include "requests/Player.h"
#include "ui/controls/Controls.h"
#include "ui/field/GUI_ServerInfoPopup.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/messages/MessageBox.h"
#include "ui/missions/GUI_ChronicleWindow.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "world/earth/EarthMap.h"

namespace game {

// Conditions

static Ptr<const SquadObj> FindSquadAway() {  // null when all are at home
    const auto& squads = User::SquadContainer();
    for (const auto& [id, squad] : squads.Repository()) {
        if (squad->HostID.IsEmpty()) continue;
        // A task ID alone isn't enough: the task must still be in the container, so a squad with
        // an outdated ID doesn't count as marching. It can still count as away through support or
        // construction.
        const bool marches = !squad->FieldTaskID.IsEmpty() && Field::FieldTaskContainer().GetData(squad->FieldTaskID);
        if (marches || squads.IsSquadSupport(id) || squads.IsConstructing(id)) return squad;
    }
    return nullptr;
}

// Ties a text to its test and its remedy. The test takes no popup, so AreMet can be static; settle
// returns false if the place can't be opened, and the popup then stays.
struct GUI_ServerRequirementsInfoPopup::Condition {
    std::int64_t kind;  // in the table of texts
    bool (*isMet)();
    bool (GUI_ServerRequirementsInfoPopup::*settle)();
};
using Me = GUI_ServerRequirementsInfoPopup;
// The kinds must agree with those of the guide rows, which also decide the order on screen. A
// condition added here blocks the move even if no row shows it.
constexpr Me::Condition Me::kConditions[] = {
    {1, [] { return User::Instance().GuildID.IsEmpty(); }, &Me::GoToGuild},
    {2, [] { return User::MailContainer().GetMailNewFlagAllCount() < 1; }, &Me::GoToMail},
    {3, [] { return !FindSquadAway(); }, &Me::GoToSquad},
    {4,
     [] {
         return Util::GetUserBattleList(UserBattle::AttackToMe).empty() &&
                Util::GetUserBattleList(UserBattle::InvaderEvent).empty();
     },
     &Me::GoToField},
    {5, [] { return ChronicleHelper::GetRemainChronicleRewardCount() < 1; }, &Me::GoToChronicle},
};
bool Me::AreMet() {
    return std::ranges::all_of(kConditions, [](const Condition& condition) { return condition.isMet(); });
}

// The popup

void Me::OnBuilt() {
    NeedParam(m_param, &Me::Begin);
    // The conditions read live data and keep no copy, so each kind of data they depend on has to
    // be listed here, or the rows and the move button would go stale.
    Draws(&Me::ShowAll,
          {ID::DATA_BASE_INFO_SQUAD, ID::DATA_BASE_INFO_FIELDTASK, ID::DATA_BASE_INFO_MAIL,
           ID::DATA_BASE_INFO_WORLD_MISSION, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_GUILD,
           ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT, ID::DATA_BASE_INFO_FIELD_OBJECT, ID::UI_MAIL_NEWMARK_RELOAD});
    BindSheetEvent(sheet_Condition, eSheetEvent::ItemClicked, &Me::OnClickCondition);
    BindControlEvent(btn_Move, &Me::OnClick_Move);
    BindControlEvent(btn_Help, &Me::OnClick_Help);
}
// Runs in full only on the way back. The success verdict is filled in because PARAM doesn't carry
// one, and the server's popup offers the move only with that verdict.
void Me::Begin() {
    if (!m_param.isBack) return;
    GuiScene()->CloseDefaultMainScreenWindows();
    EarthMap::Open();
    Open<GUI_ServerInfoPopup>(
        {.serverID = m_param.serverID, .verdict = proto::Error::E_SUCCCEED, .cost = m_param.cost});
}

void Me::ShowAll() {
    constexpr int kNeeds = 2;
    std::vector<ItemData> rows;
    for (const auto& guide : COMMON_TRANS_INFO::Instance().GetCollectGUIDE_INFO(kNeeds)) {
        const auto* const condition = std::ranges::find(kConditions, guide.KIND, &Condition::kind);
        // A guide row without an entry in kConditions is listed as not met. Clicking it does
        // nothing, and AreMet doesn't count it.
        const bool isMet = condition != std::end(kConditions) && condition->isMet();
        rows.push_back({guide.KIND, Util::Text(guide.TextKey), isMet});
    }
    sheet_Condition->ShowItems<Block>(std::move(rows), &ItemData::kind);

    const std::int64_t needed = Cost().Total();
    const std::int64_t owned = User::InventoryContainer().GetItemCount(
        ObjID::MakeContentID(EnumCategory::Item, COMMON_TRANS_INFO::SERVER_CHANGE_ITEM_KIND));
    const auto text = [](std::int64_t amount) { return Util::MakeAmountString(amount, {.fullset = true}); };
    // Only the owned amount turns red, and the second tag returns to white. With no item and a
    // cost of 1 the text is "[D7433E]0[ffffff] / 1".
    lbl_ItemCondition->text =
        (owned < needed ? "[D7433E]" + text(owned) + "[ffffff]" : text(owned)) + " / " + text(needed);
    SetUsable(btn_Move, AreMet());  // items aren't checked here: the server decides
}
void Me::Block::OnUpdatedBlock(const ItemData& item) {
    lbl_Contents->text = item.text;
    Util::LabelColorTo(lbl_Contents, item.isMet ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
    Util::SpriteTo(spr_State, item.isMet ? "Win32_check_01" : "Win32_Shortcuts_01");
}

void Me::OnClick_Help() {
    const TransServerProperty cost = Cost();
    Util::OpenToolTip(
        "",
        Util::TextFormat("COMMON_UI_POPUP_SERVER_VISA_HELP", cost.Base, cost.BattlePower, cost.Ranking, cost.Total()),
        {.position = Vec2(tr_Tooltip->position()), .direction = Util::TIP_DIRECTION::RIGHT_ONLY_CONTENT});
}

// The move

void Me::OnClick_Move() {
    constexpr int kWarnings = 3;
    const auto warnings = COMMON_TRANS_INFO::Instance().GetCollectGUIDE_INFO(kWarnings);
    // The conditions may have changed since the button was drawn. Without any warning texts the
    // question isn't asked, and so no move follows.
    if (!AreMet() || warnings.empty()) return;
    std::string text =
        Util::TextFormat("COMMON_UI_POPUP_TITLE_SERVER_TRANS_CONFIRM_DESC01", Cost().Total(), m_param.serverID) +
        "\n\n";
    for (const auto& warning : warnings) text += Util::Text(warning.TextKey) + "\n";
    const auto answered = [this](const MessageBox::Feedback& answer) {
        if (answer.Yes()) Move();
    };
    MessageBox::ShowScrollMessage(MessageBoxDefine::MSGID_CALLBACKONLY, Util::Text("COMMANDER_POPNAME_01"), text,
                                  MessageBox::OkCancel, {*this, answered});
}
void Me::Move() {
    const auto& servers = Global::ServerListManager();
    // Copied first, since m_param belongs to the popup that CloseAll closes.
    const std::uint64_t server = m_param.serverID;
    CloseAll();
    EarthMap::Close();
    // Both the target and the player's own server must be in the list, otherwise no request is
    // sent, though the windows are closed all the same.
    const bool areKnown = servers.GetData(server) && servers.GetData(static_cast<std::uint64_t>(LocalData::ServerID));
    if (areKnown) SendHandle::SendGS_TRANS_SERVER_DIRECT_REQ(static_cast<std::int32_t>(server));
}

// Going where a condition can be settled

void Me::OnClickCondition(const ItemData& row) {
    const auto* const condition = std::ranges::find(kConditions, row.kind, &Condition::kind);
    // The order matters: settle runs only for an unmet row, and the windows close only after it
    // has returned true.
    if (!row.isMet && condition != std::end(kConditions) && (this->*condition->settle)()) CloseAll();
}
void Me::CloseAll() {
    GUIScene* const scene = GuiScene();
    scene->CloseDisplay<GUI_ServerInfoPopup>();
    scene->CloseDisplay("GUI_ServerList");
    Close();
}
// Stores the server and the price with isBack set, which makes Begin reopen what lay below this
// popup.
void Me::KeepWayBack() const {
    HistoryManager::Instance().Push_History<Me>(
        PARAM{.serverID = m_param.serverID, .cost = m_param.cost, .isBack = true});
}
bool Me::GoToGuild() {
    KeepWayBack();
    GuiScene()->OpenDisplay("GUI_GuildWindow");
    return true;
}
bool Me::GoToMail() {
    KeepWayBack();
    Open<GUI_MailBoxWindow>({.eCategory = GUI_MailBoxWindow::UICategory::NOTICE});
    return true;
}
bool Me::GoToChronicle() {
    // The way back is kept only after the window has opened, so a failed attempt leaves no entry
    // in the history.
    if (!GUI_ChronicleWindow::TryOpen()) return false;
    KeepWayBack();
    return true;
}
// GoToSquad and GoToField finish after the popup has closed, so their callbacks don't refer to it.
bool Me::GoToSquad() {
    // Searched again, as the squad may have come home since the row was drawn.
    const auto squad = FindSquadAway();
    if (!squad || !Util::CheckFieldMoveAndShowAlarm()) return false;
    // Copies the two IDs and not the squad. A squad without a march, such as one in support, is
    // found by its own ID, others by their march.
    const auto look = [id = squad->MyObjID, march = squad->FieldTaskID] {
        march.IsEmpty() ? Util::GotoSquad(id) : Util::GotoFieldTask(march);
    };
    // The steps are chained: the globe closes, then the field map opens, and only then does the
    // view go to the squad.
    EarthMap::Close([look] { Util::GotoFieldMap(look); });
    return true;
}
bool Me::GoToField() {
    if (!Util::CheckFieldMoveAndShowAlarm()) return false;
    EarthMap::Close([] { Util::GotoFieldMap(); });
    return true;
}

static const Named<Me> s_named;

}  // namespace game
