/*
 * Asks the server for another player's commander, keeps a loading view up until the answer comes,
 * and then fills the card and a list of buttons. Begin clears m_commander and OnLoaded sets it;
 * the tests and actions behind the buttons rely on it not being null. ShowActions picks the rows
 * of kActions whose test passes, and OnAction runs the method of the clicked row. Changes to the
 * guild or the block list draw the buttons again, while a change to the target's field objects
 * asks the server for fresh data.
 */
#include "ui/player/GUI_CommanderInfoPopup.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatRoomContainer.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectData.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildRules.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/HeroShow.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "requests/Chat.h"
#include "requests/Guild.h"
#include "requests/Player.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/mail/GUI_MailWritePopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/HistoryManager.h"

namespace game {

using GuildManager::FailedReason;

// The buttons appear in the order of these rows. Each row holds the text key, whether the button
// is red, the test that offers it and the method that it runs, so a new button needs only a row
// and its two methods. Block and Unblock have opposite tests, so one of them is offered at a time.
constexpr GUI_CommanderInfoPopup::Action GUI_CommanderInfoPopup::kActions[] = {
    {"COMMON_UI_POPUP_COMMANDER_BUTTON_01", false, &GUI_CommanderInfoPopup::IsNotBlocked,
     &GUI_CommanderInfoPopup::Chat},
    {"COMMON_UI_BUTTON_PERSONAL_MAIL", false, &GUI_CommanderInfoPopup::IsNotBlocked, &GUI_CommanderInfoPopup::Write},
    {"COMMON_UI_POPUP_COMMANDER_BUTTON_02", false, &GUI_CommanderInfoPopup::CanInvite, &GUI_CommanderInfoPopup::Invite},
    {"COMMON_UI_POPUP_COMMANDER_BUTTON_04", false, &GUI_CommanderInfoPopup::CanChangeMaster,
     &GUI_CommanderInfoPopup::AskToChangeMaster},
    {"COMMON_UI_POPUP_COMMANDER_BUTTON_05", false, &GUI_CommanderInfoPopup::CanRaise, &GUI_CommanderInfoPopup::Raise},
    {"COMMON_UI_POPUP_COMMANDER_BUTTON_06", false, &GUI_CommanderInfoPopup::CanLower, &GUI_CommanderInfoPopup::Lower},
    {"COMMON_UI_POPUP_COMMANDER_BUTTON_03", true, &GUI_CommanderInfoPopup::CanExclude,
     &GUI_CommanderInfoPopup::AskToExclude},
    {"CHAT_UI_BTN_UNBLOCK", false, &GUI_CommanderInfoPopup::IsBlocked, &GUI_CommanderInfoPopup::Unblock},
    {"CHAT_UI_BTN_BLOCK", true, &GUI_CommanderInfoPopup::IsNotBlocked, &GUI_CommanderInfoPopup::Block},
    {"COMMON_UI_BUTTON_FORCED_EXIT", true, &GUI_CommanderInfoPopup::CanKick, &GUI_CommanderInfoPopup::Kick},
};

void GUI_CommanderInfoPopup::OnBuilt() {
    using Me = GUI_CommanderInfoPopup;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForCommander);
    // These are the data that the tests in kActions read. Raise, Lower, Block and Unblock leave
    // the popup open and count on this redraw to bring the buttons up to date.
    Draws(&Me::ShowActions, {ID::DATA_BASE_INFO_GUILD, ID::DATA_BASE_INFO_GUILD_BASEINFO,
                             ID::DATA_BASE_INFO_GUILD_MEMBER_RANK, ID::DATA_BASE_INFO_CHAT_BLOCK});
    m_closeButtons = {m_BtnClose};
    card->Bind(*this);
    card->tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(m_sheetButtons, eSheetEvent::ItemClicked, &Me::OnAction);
    BindControlEvent(m_btnGuild, &Me::OnClickGuild);
    ReceiveGameEvent(&Me::OnLoaded);
    ReceiveGameEvent(&Me::OnFieldObjects);
    ReceivePacket(&Me::OnRefused);
    ReceiveAnswer(&Me::OnGuild);
}
void GUI_CommanderInfoPopup::Begin() {
    // Drops the player who was shown before. Without this AskForCommander would send nothing and
    // the old card would stay.
    m_commander = nullptr;
    m_isWayBack = HistoryManager::Instance().CheckPreviousWindow<GUI_CommanderInfoPopup>();
    m_lblMessage->text = Util::Text("COMMON_RANKING_ER_LOADING");
    card->tabs.Select(0);
}
void GUI_CommanderInfoPopup::AskForCommander() {
    // Asks only while there is nothing to show; a refresh of a loaded commander goes through
    // OnFieldObjects instead.
    if (!m_commander) SendHandle::SendGS_USER_COMMANDER_INFO_REQ(m_param.userID);
}
// If the player came back here from the guild's window, closing the popup takes him back one more window. Otherwise
// that window would come up later, after another one.
void GUI_CommanderInfoPopup::OnClosed(bool forced) {
    const bool isAlone = !GuiScene()->IsDisplayOpened("GUI_WindowTitleMenuBar");
    // The exchange stands first so that the flag is cleared even when the other conditions fail,
    // and one opening undoes at most one window.
    if (std::exchange(m_isWayBack, false) && isAlone && !forced) HistoryManager::Instance().UndoUIHistory();
}

// An answer about the player who was shown before may come late.
void GUI_CommanderInfoPopup::OnLoaded(const UI_INFO_TARGETUSER_DATA& loaded) {
    const auto& commander = loaded.pCommanderShowObj;
    if (!commander || static_cast<std::int64_t>(commander->MyObjID.DatabaseID()) != m_param.userID) return;
    m_commander = commander;
    card->Show(*m_commander);
    ShowActions();
}
// One changed object that belongs to the target is enough to ask again. m_commander is kept
// meanwhile, so the old card stays visible instead of the loading view.
void GUI_CommanderInfoPopup::OnFieldObjects(const DATA_BASE_INFO_FIELD_OBJECT& changes) {
    const auto isHis = [this](const auto& changed) {
        const auto& object = changed.second.data;
        return object && static_cast<std::int64_t>(object->OwnerID.DatabaseID()) == m_param.userID;
    };
    if (std::ranges::none_of(changes.foDataChanged, isHis)) return;
    AskOnce<proto::GS_USER_COMMANDER_INFO_ACK>(SendHandle::SendGS_USER_COMMANDER_INFO_REQ, m_param.userID);
}
void GUI_CommanderInfoPopup::OnRefused(const proto::GS_USER_COMMANDER_INFO_ACK*, const IPACKET_ERROR* error) {
    // A refused refresh must not disturb a card that is already shown. Before that, the two known
    // errors replace the loading text, and other errors leave it as it is.
    if (m_commander) return;
    if (Is(error, proto::Error::E_USER_NOT_FOUND)) m_lblMessage->text = Util::Text("E_USER_NOT_FOUND");
    if (Is(error, proto::Error::E_USER_DORMANT)) m_lblMessage->text = Util::Text("COMMON_UI_POPUP_COMMANDER_DORMANT");
}

// Runs on data changes as well as from OnLoaded, so it must also work without a commander: then
// the loading view shows and the list is empty.
void GUI_CommanderInfoPopup::ShowActions() {
    Show(goLoaded, m_commander != nullptr);
    Show(goLoading, !m_commander);
    std::vector<const Action*> rows;
    for (const Action& action : kActions) {
        // The null check has to come first, because several tests read m_commander without
        // checking it.
        if (m_commander && (this->*action.isOffered)()) rows.push_back(&action);
    }
    m_SprWindow->width = 1020;
    // Four buttons still fit the lower window of 568; a fifth makes it 646 high.
    m_SprWindow->height = rows.size() > 4 ? 646 : 568;
    m_sheetButtons->SetItems<ActionBlock>(std::move(rows));
}
void GUI_CommanderInfoPopup::ActionBlock::OnUpdatedBlock(const Action* const& action) {
    lbl_Name->text = Util::Text(action->textKey);
    Show(go_RedImage, action->isRude);
    Show(go_GreenImage, !action->isRude);
}
void GUI_CommanderInfoPopup::OnAction(const Action*& action) {
    if (m_commander) (this->*action->run)();
}

// What the player may do

bool GUI_CommanderInfoPopup::IsBlocked() const {
    return ChatManager::ChatBlockContainer().IsBlockUser(m_param.userID);
}
bool GUI_CommanderInfoPopup::IsOfOwnGuild() const {
    return static_cast<std::int64_t>(m_commander->GuildID.DatabaseID()) == User::GuildDBID();
}
bool GUI_CommanderInfoPopup::CanInvite() const {
    // This is the target's rank in his own guild, not the player's.
    const auto rank = static_cast<EnumGuildMemberRank>(m_commander->GuildMemberRank);
    return !IsOfOwnGuild() && GuildManager::CanInviteUser(rank) == FailedReason::NONE;
}
bool GUI_CommanderInfoPopup::CanChangeMaster() const {
    return IsOfOwnGuild() &&
           GuildManager::CanChangeMaster(static_cast<std::uint64_t>(m_param.userID)) == FailedReason::NONE;
}
// The rank that lies the given number of steps from the member's present one: from value 3, a step
// of 1 gives 4 and a step of -1 gives 2. Empty if he is not among the members of the player's
// guild.
static std::optional<EnumGuildMemberRank> RankBeside(std::int64_t userID, int steps) {
    const auto member = MyGuild::GuildMemberContainer().GetData(static_cast<std::uint64_t>(userID));
    if (!member) return {};
    return static_cast<EnumGuildMemberRank>(static_cast<int>(member->Rank) + steps);
}
bool GUI_CommanderInfoPopup::CanChangeRank(int steps) const {
    const auto rank = RankBeside(m_param.userID, steps);
    // The test of rank guards the dereference below; without a member there is no rank to offer.
    return IsOfOwnGuild() && rank &&
           GuildManager::CanChangeRank(static_cast<std::uint64_t>(m_param.userID), *rank) == FailedReason::NONE;
}
bool GUI_CommanderInfoPopup::CanExclude() const {
    return IsOfOwnGuild() &&
           GuildManager::CanKickMember(static_cast<std::uint64_t>(m_param.userID)) == FailedReason::NONE;
}
// Each lookup may fail, and then the result is 0. A personal room, or one whose master is someone
// else, gives 0 too.
std::int64_t GUI_CommanderInfoPopup::Room() const {
    const auto message = ChatManager::ChatContainer().GetData(static_cast<std::uint64_t>(m_param.chatID));
    const auto room = message ? ChatManager::ChatRoomContainer().GetRoom(message->RoomID) : nullptr;
    return room && !room->IsPersonal() && room->MasterID == User::UserID() ? message->RoomID : 0;
}
// This is about removal from the chat room, while CanExclude is about removal from the guild.
bool GUI_CommanderInfoPopup::CanKick() const {
    return IsOfOwnGuild() && Room() != 0;
}

// The buttons

void GUI_CommanderInfoPopup::Chat() {
    // The qualifier is needed: the class has its own Raise, which would hide the free function.
    game::Raise(UI_OPEN_CHATPOPUP_PERSONAL{m_param.userID, m_commander->Name});
    Close();
}
void GUI_CommanderInfoPopup::Write() {
    Open<GUI_MailWritePopup>({.userID = static_cast<std::uint64_t>(m_param.userID), .userName = m_commander->Name});
    Close();
}
void GUI_CommanderInfoPopup::Invite() {
    SendHandle::SendGS_GUILD_INVITE_SEND_REQ(m_commander->MyObjID);
    Close();
}
void GUI_CommanderInfoPopup::AskToChangeMaster() {
    MessageBox::Show(
        Util::Text("COMMON_UI_TITLE_NOTICE"),
        Util::TextFormat("COMMON_UI_POPUP_GUILD_LEADER_CHANGE", Util::MakeTextNameTagOnly(m_commander->Name),
                         MyGuild::GetRankName(EnumGuildMemberRank::R1)),
        MessageBox::OkCancel, {this, &GUI_CommanderInfoPopup::OnMasterConfirmed});
}
void GUI_CommanderInfoPopup::OnMasterConfirmed(const MessageBox::Feedback& answer) {
    // The box is answered later, when the popup may be closed or waiting for another player, so
    // both are checked again before m_commander is used.
    if (!answer.Yes() || !IsOpened() || !m_commander) return;
    SendHandle::SendGS_GUILD_CHANGE_MASTER_REQ(m_commander->MyObjID);
    Close();
}
// Looks the rank up anew, since the member may have left after the button was drawn. The request
// carries the resulting rank, not the step.
void GUI_CommanderInfoPopup::ChangeRank(int steps) {
    const auto rank = RankBeside(m_param.userID, steps);
    if (!rank) return void(ToastMessage::Show(Util::Text("E_GUILD_MEMBER_NOT_FOUND")));
    const FailedReason reason = GuildManager::Verify(EnumGuildContents::Rank);
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    SendHandle::SendGS_GUILD_CHANGE_RANK_REQ(m_commander->MyObjID, static_cast<std::int32_t>(*rank));
}
void GUI_CommanderInfoPopup::AskToExclude() {
    MessageBox::Show(
        Util::Text("COMMON_UI_TITLE_NOTICE"),
        Util::TextFormat("COMMON_UI_POPUP_GUILD_DEPORTATION", Util::MakeTextNameTagOnly(m_commander->Name)),
        MessageBox::OkCancel, {this, &GUI_CommanderInfoPopup::OnExclusionConfirmed});
}
void GUI_CommanderInfoPopup::OnExclusionConfirmed(const MessageBox::Feedback& answer) {
    // As with the change of master, the popup may have changed while the box was open.
    if (!answer.Yes() || !IsOpened() || !m_commander) return;
    SendHandle::SendGS_GUILD_KICK_MEMBER_REQ(m_commander->MyObjID);
    Close();
}
void GUI_CommanderInfoPopup::Unblock() {
    // A lambda, because a braced list cannot be deduced as a template argument; Block can pass its
    // arguments directly.
    AskOnce<proto::GS_CHAT_BLOCK_DELETE_ACK>(
        [&] { return SendHandle::SendUnBlockChat({m_param.userID}, m_commander->Name); });
}
void GUI_CommanderInfoPopup::Block() {
    AskOnce<proto::GS_CHAT_BLOCK_SET_ACK>(SendHandle::SendBlockChat, m_param.userID, m_commander->Name);
}
void GUI_CommanderInfoPopup::Kick() {
    // The room may have gone or got another master since the buttons were drawn, and 0 must not be
    // sent as a room.
    if (Room() == 0) return;
    SendHandle::SendKickUser(Room(), m_param.userID);
    Close();
}

// Only asks for the guild here; the popup stays until OnGuild has the answer to go on with.
void GUI_CommanderInfoPopup::OnClickGuild() {
    if (!m_commander) return;
    GuiScene()->CloseDisplay("GUI_ChatPopup");  // it would cover the guild's window
    AskOnce<proto::GS_GUILD_BASE_INFO_ACK>(SendHandle::SendGS_GUILD_BASE_INFO_REQ, m_commander->GuildID);
}
void GUI_CommanderInfoPopup::OnGuild(const proto::GS_GUILD_BASE_INFO_ACK& answer) {
    GoToGuild(answer, *this, m_param);
}

static const Named<GUI_CommanderInfoPopup> s_named;

}  // namespace game
