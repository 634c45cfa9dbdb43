// What the player can do with his mails in GUI_MailBoxWindow.
#include "core/events/Raise.h"
#include "core/text/Number.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "events/ClientEvents.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/guild/GuildManager.h"
#include "model/mail/MailContainer.h"
#include "model/mail/MailDetailContainer.h"
#include "model/mail/OtherReports.h"
#include "model/player/ContentStateManager.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/proto/GS_CHAT.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MAIL.h"
#include "net/proto/INFO_GUILD.h"
#include "platform/device/ZQPlugin.h"
#include "platform/web/TranslateHelper.h"
#include "requests/Chat.h"
#include "requests/Field.h"
#include "requests/Guild.h"
#include "requests/Mail.h"
#include "ui/battles/GUI_BattleReportDetailPopup.h"
#include "ui/battles/GUI_ScoutInfoPopup.h"
#include "ui/battles/GUI_ServerCityPopup.h"
#include "ui/chat/GUI_ChatMenuPopup.h"
#include "ui/events/GUI_MissionEventWindow.h"
#include "ui/guild/GUI_GuildInfoWindow.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/items/GUI_ItemInfoPopup.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/mail/GUI_MailWritePopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/battle/BattleManager.h"
#include "world/sound/SoundManager.h"

namespace game {

// Converts a mail's ID to the signed type the requests take; Receive converts back where
// AskOnceFor wants it unsigned.
static std::int64_t IDOf(const MailObj& mail) {
    return static_cast<std::int64_t>(mail.MyObjID);
}

// Select mode

// A touch makes a mail an exception from m_allSelect. A mail that arrives meanwhile isn't one.
bool GUI_MailBoxWindow::IsTicked(const MailObj& mail) const {
    // Ticked means that exactly one of the two holds: all are selected, or this mail was touched.
    // With m_allSelect true, a touched mail gives true != true and is unticked; with it false, the
    // same touch gives false != true and ticks it. Locked mails never count, which keeps them out
    // of both deleting and receiving in bulk.
    return m_selectMode && !mail.IsLock && m_allSelect != m_otherwise.contains(mail.MyObjID);
}
std::vector<GUI_MailBoxWindow::Mail> GUI_MailBoxWindow::Ticked() const {
    // Starts from the present mails, so an ID left in m_otherwise whose mail is gone has no
    // effect.
    auto mails = Mails();
    std::erase_if(mails, [&](const Mail& mail) { return !IsTicked(*mail); });
    return mails;
}
void GUI_MailBoxWindow::OnTick(const ItemData& mail) {
    SoundManager::Play_SFX(kClickSound);
    // erase returns 0 if the ID wasn't in the set, so a second touch undoes the first.
    if (m_otherwise.erase(mail.id) == 0) m_otherwise.insert(mail.id);
    ShowList();
}
void GUI_MailBoxWindow::Select(bool selectMode, bool all) {
    m_selectMode = selectMode;
    m_allSelect = all;
    // Exceptions have a meaning only relative to m_allSelect. If they were kept while it changes
    // from true to false, the mails the player had unticked would become the ticked ones.
    m_otherwise.clear();
    ShowList();
}
void GUI_MailBoxWindow::OnClickSelectMode() {
    // Only the state with all selected leaves select mode here; if the player has started from
    // none and ticked single mails, the click goes on to select all.
    if (m_allSelect) return LeaveSelectMode();
    if (Mails().empty()) return void(ToastMessage::Show(Util::Text("MAIL_SYSTEM_NO_ALL_CHECK")));
    Select(true, true);
}
void GUI_MailBoxWindow::OnClickAll() {
    if (!m_allSelect) ToastMessage::Show(Util::Text("MAIL_UI_SELECT_ALL"));
    // Select mode stays on either way; the click switches between all and none, and single ticks
    // are forgotten.
    Select(true, !m_allSelect);
}
void GUI_MailBoxWindow::OnClickDeleteTicked() {
    std::vector<std::int64_t> ids;
    for (const Mail& mail : Ticked()) {
        const MailBar bar = MailKindOf(mail->MailType).bar;
        const bool isOfShop = bar == MailBar::Package || bar == MailBar::Booking;
        const bool isGift = mail->MailType == EnumMail::ShopFunctionReward;
        // A tick isn't enough for deletion: mails with something left to receive, those of the two
        // shop bars and shop rewards are passed over without a message, as long as at least one
        // other mail remains.
        if (!mail->CanReceive() && !isOfShop && !isGift) ids.push_back(IDOf(*mail));
    }
    if (ids.empty()) return void(ToastMessage::Show(Util::Text("MAIL_SYSTEM_NO_DELETE")));
    AskForPage();  // as in AskForPageAfter: the oldest mail may be among them
    // The lambda refers to the local ids, so it has to be called before this method returns.
    AskOnce<proto::GS_MAIL_DELETE_ACK>([&] { return SendHandle::SendGS_MAIL_DELETE_REQ(ids); });
}
void GUI_MailBoxWindow::OnClickReceiveTicked() {
    // Limits the rewards of one click: of 130 ticked mails with rewards, the first 100 are
    // requested and 30 are left for another click. The read marks below have no such limit.
    constexpr std::size_t kMost = 100;
    std::vector<std::int64_t> ids, unread;
    for (const Mail& mail : Ticked()) {
        // A mail past its end is neither received nor marked as read.
        if (mail->IsPastEnd()) continue;
        if (mail->CanReceive() && ids.size() < kMost) ids.push_back(IDOf(*mail));
        if (mail->NewFlags) unread.push_back(IDOf(*mail));
    }
    // Has to come before the test for rewards: a selection of unread mails without any reward is
    // still marked as read, although the player then gets the message that there is nothing to
    // receive.
    if (!unread.empty()) SendHandle::SendGS_MAIL_READFLAGS_UPSERT_REQ(unread);
    if (ids.empty()) return void(ToastMessage::Show(Util::Text("MAIL_SYSTEM_NO_REWARD_READ")));
    // Goes out ahead of the rewards for the reason given at AskForPageAfter; with several mails it
    // isn't checked whether the oldest is among them.
    AskForPage();
    Receive(ids);
}

// The chosen mail

// The next page begins after the oldest mail, so it has to be requested while the server still knows that mail.
void GUI_MailBoxWindow::AskForPageAfter(const MailObj& mail) {
    // The loss of any other mail leaves the starting point of the next page alone, so nothing is
    // requested for it.
    if (mail.MyObjID == User::MailContainer().GetLastReqMailID(Category())) AskForPage();
}
void GUI_MailBoxWindow::DeleteChosen() {
    const Mail mail = Chosen();
    if (!mail) return;
    AskForPageAfter(*mail);
    AskOnceFor<proto::GS_MAIL_DELETE_ACK>(mail->MyObjID,
                                          [&] { return SendHandle::SendGS_MAIL_DELETE_REQ({IDOf(*mail)}); });
}
void GUI_MailBoxWindow::Receive(std::vector<std::int64_t> mailIDs) {
    if (Global::ContentStateManager().GetContentStateActive(EnumContentState::BLOCK_RECEIVE_MAIL_ITEM)) {
        return void(ToastMessage::Show(Util::Text("E_MAIL_REWARD_GET_BAN")));
    }
    using Answer = proto::GS_MAIL_RECEIVE_REWARD_ACK;
    // m_taking holds the mails whose rewards have been requested. Once no answer is awaited, its
    // content is left over from an earlier request and would keep those mails from being requested
    // again.
    if (!IsAsking<Answer>()) m_taking.clear();
    // With 5 and 6 under way, a call for 5, 6 and 7 goes on with 7 alone; a call for 5 and 6 ends
    // below.
    std::erase_if(mailIDs, [&](std::int64_t id) { return m_taking.contains(id); });
    if (mailIDs.empty()) return;
    // None of these mails is being taken yet, so the first one can stand for all.
    const auto send = [&] { return SendHandle::SendGS_MAIL_RECEIVE_REWARD_REQ(mailIDs); };
    // The IDs are noted only if AskOnceFor reports success. Noted regardless, they would be
    // filtered out of a later attempt made while another request is still running.
    if (AskOnceFor<Answer>(static_cast<std::uint64_t>(mailIDs.front()), send))
        m_taking.insert(mailIDs.begin(), mailIDs.end());
}
// Guards an action that waits for the player's consent. The question carries the ID of the mail it
// was asked about, and the choice may have moved on by the time of the answer; without this
// comparison, a yes meant for one mail would delete, share or replay another.
void GUI_MailBoxWindow::IfStill(std::uint64_t mail, void (GUI_MailBoxWindow::*act)()) {
    if (mail == m_chosen) (this->*act)();
}
void GUI_MailBoxWindow::OnClickLock() {
    const Mail mail = Chosen();
    if (!mail) return;
    if (mail->CanReceive()) return void(ToastMessage::ShowFirst(Util::Text("MAIL_REWARD_LOCK_NO")));
    // A locked mail past its end isn't simply unlocked: the player is asked first, and a yes
    // deletes it. No unlock request is sent on this path.
    if (mail->IsLock && mail->IsPastEnd()) {
        return Ask(Util::Text("MAIL_UNLOCK"), &GUI_MailBoxWindow::IfStill, m_chosen, &GUI_MailBoxWindow::DeleteChosen);
    }
    // Sends the wanted state, not a command to toggle; the mail's own IsLock isn't touched here.
    SendHandle::SendGS_MAIL_LOCK_STATE_UPSERT_REQ(IDOf(*mail), !mail->IsLock);
}
void GUI_MailBoxWindow::OnClickDelete() {
    const Mail mail = Chosen();
    if (!mail) return;
    // The lock is tested first, so a mail that is locked and also has a reward gets the message
    // about the lock. An empty text means that nothing stands against deletion.
    const std::string_view refusal = mail->IsLock         ? "MAIL_SYSTEM_LOCK_THE_MESSAGE_02"
                                     : mail->CanReceive() ? "MAIL_SYSTEM_ITEM_FIRST"
                                                          : std::string_view();
    refusal.empty() ? DeleteChosen() : void(ToastMessage::ShowFirst(Util::Text(refusal)));
}
void GUI_MailBoxWindow::OnClickHighlight() {
    const Mail mail = Chosen();
    const ObjID thing = mail ? mail->HighlightObjID : ObjID();
    // Equipment needs its own popup, so it is tested before the branch that takes any other ID
    // that isn't empty.
    if (thing.Category() == EnumCategory::Equipment) {
        Open<GUI_EquipmentInfoPopup>({.pieces = {{thing, thing.Value1()}}});
    } else if (!thing.IsEmpty()) {
        Open<GUI_ItemInfoPopup>({thing});
    }
}
void GUI_MailBoxWindow::OnClickReceive() {
    const Mail mail = Chosen();
    if (!mail || mail->IsPastEnd() || !mail->CanReceive()) return;
    // Must stay ahead of Receive, for the same order of requests as in DeleteChosen.
    AskForPageAfter(*mail);
    Receive({IDOf(*mail)});
}

void GUI_MailBoxWindow::OnClickShare() {
    // Without the detail Share could send nothing, so the player isn't even asked. Share fetches
    // it again, because time passes until the answer.
    if (!Detail()) return;
    Ask(Util::Text("COMMON_BATTLE_REPORT_SHARE_NOTICE_TITLE"), Util::Text("COMMON_BATTLE_REPORT_SHARE_NOTICE_CONTENT"),
        &GUI_MailBoxWindow::IfStill, m_chosen, &GUI_MailBoxWindow::Share);
}
void GUI_MailBoxWindow::Share() {
    const Mail mail = Chosen();
    const auto detail = Detail();
    if (!mail || !detail) return;
    if (User::Instance().GuildID.IsEmpty()) return void(ToastMessage::Show(Util::Text("E_MAIL_NO_SHARE_GUILD")));
    const bool isBattle = MailKindOf(mail->MailType).view == MailView::Battle;
    const BattleReport report(*detail);
    // Mails without the battle view send a default TeamSide and two false values, and the report
    // isn't consulted for them. A target level that can't be read as a number is sent as 0.
    SendHandle::SendGS_MAIL_SHARE_REQ(IDOf(*mail), ParseNumber<int>(mail->GetTargetLevel()).value_or(0),
                                      mail->GetTargetName(), isBattle ? report.MyTeamSide() : TeamSide(),
                                      isBattle && report.WinFlag(), isBattle && report.IsRally);
}

static void OpenEventMissions() {
    const auto& schedules = User::MissionScheduleContainer();
    const auto isSet = [&](EnumEventCategory group) { return schedules.GetServerScheduleObj(group) != nullptr; };
    // Both groups must have a schedule; with just one of them, the player gets the message box
    // instead of the window.
    if (isSet(EnumEventCategory::EventNormal) && isSet(EnumEventCategory::EventExtreame)) {
        GUI_MissionEventWindow::OpenUI();
    } else {
        MessageBox::Show(Util::Text("MISSION_TITLE_EVENT_MISSION"), Util::Text("MISSION_EVENT_MISSION_READY_TO_START"));
    }
}
void GUI_MailBoxWindow::OnClickDetail() {
    const Mail mail = Chosen();
    if (!mail) return;
    switch (MailKindOf(mail->MailType).bar) {
        case MailBar::Package:
            // The last argument is true only while PurchaseFlags is unset and the mail isn't past
            // its end.
            return Util::ShowPackageDetail(mail->CashPackageKind, {}, {.PurchaseMailID = IDOf(*mail)},
                                           !mail->PurchaseFlags && !mail->IsPastEnd());
        case MailBar::Report:
            return void(Open<GUI_BattleReportDetailPopup>({static_cast<std::uint64_t>(mail->ReferenceID)}));
        case MailBar::Scout:
            return void(Open<GUI_ScoutInfoPopup>({static_cast<std::uint64_t>(mail->ReferenceID)}));
        case MailBar::Event:
            // This one type opens its popup above the mail box, which stays open. For the other
            // event mails the mail box closes, even if OpenEventMissions has shown no more than
            // its message.
            if (mail->MailType == EnumMail::InvasionRoundReward) {
                return void(Open<GUI_ServerCityPopup>({.isHistory = true, .mailID = IDOf(*mail)}));
            }
            OpenEventMissions();
            return Close();
        default:
            return;
    }
}
bool GUI_MailBoxWindow::HasReplay() const {
    const Mail mail = Chosen();
    return mail && mail->ReplayID != 0;
}
void GUI_MailBoxWindow::OnClickReplay() {
    const Mail mail = Chosen();
    const auto detail = Detail();
    // HasReplay is false without a chosen mail, so mail can be used below without a test of its
    // own.
    if (!HasReplay() || !detail) return;
    using enum proto::Error;
    const int squads = BattleReport(*detail).GetTotalSquadCount();
    // A battle with exactly the limit's number of squads can still be replayed.
    const bool isTooLarge = squads > COMMON_CONST_INFO::BATTLE_REPLAY_SQUAD_LIMIT_COUNT;
    // Both obstacles are known from the mail and its detail, so they are reported before the
    // player is asked or the server is involved. If both apply, the missing QDT is the one
    // reported.
    if (mail->ReplayQDTID == 0 || isTooLarge) {
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::GS_MAIL_REPLAY_ACK, mail->ReplayQDTID == 0
                                                                         ? E_BATTLE_CANT_FIND_REPLAY_QDT
                                                                         : E_BATTLE_CANT_REPLAY_SQUAD_LIMIT);
        return;
    }
    Ask(Util::Text("COMMON_UI_CONTENTS_NOTICE_REPLAY"), &GUI_MailBoxWindow::IfStill, m_chosen,
        &GUI_MailBoxWindow::Replay);
}
void GUI_MailBoxWindow::Replay() {
    const Mail mail = Chosen();
    if (!mail) return;
    auto& battle = BattleManager::Info();
    // Both fields are set before the request goes out, so they are in place when its answer
    // arrives. A HostUserID of 0 stands for the player himself.
    battle.ReplayHostUserID = mail->HostUserID ? static_cast<std::int64_t>(mail->HostUserID) : User::UserID();
    battle.ReplayMailID = mail->ReferenceID;
    SendHandle::SendGS_MAIL_REPLAY_REQ(static_cast<std::int64_t>(mail->ReplayID),
                                       static_cast<std::int64_t>(mail->ReplayQDTID));
}

void GUI_MailBoxWindow::OnClickJoin() {
    // Tested before the detail, so a player who may not join learns the reason even if the detail
    // isn't there.
    const auto reason = GuildManager::CanInviteJoinGuild();
    if (reason != GuildManager::FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    if (const auto detail = Detail()) {
        Ask(Util::Text("GUILD_BUTTON_ENJOY_APPLY"),
            Util::TextFormat("GUILD_POPUP_ENJOY_INFO", Util::MakeTextNameTagOnly(GuildSummaryInfo(*detail).GuildName),
                             Util::TimeSpanSecToString(COMMON_GUILD_INFO::GUILD_INVITE_REJOIN_COOLTIME)),
            &GUI_MailBoxWindow::IfStill, m_chosen, &GUI_MailBoxWindow::Join);
    }
}
void GUI_MailBoxWindow::Join() {
    // Takes the guild from the detail anew after the question; if the detail is gone by then,
    // nothing is sent.
    if (const auto detail = Detail()) SendHandle::SendGS_GUILD_JOIN_BY_INVITE_REQ(GuildSummaryInfo(*detail).GuildID);
}
void GUI_MailBoxWindow::OnClickGuildInfo() {
    const auto detail = Detail();
    if (!detail) return;
    // Remembered so that OnGuildInfo can tell the answer to this click from answers other windows
    // have asked for.
    m_askedGuild = GuildSummaryInfo(*detail).GuildID;
    if (m_askedGuild != User::Instance().GuildID) return void(SendHandle::SendGS_GUILD_BASE_INFO_REQ(m_askedGuild));
    LeaveFor("GUI_GuildWindow", m_param);
}
void GUI_MailBoxWindow::OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer) {
    if (!answer.GuildInfo() || m_askedGuild.IsEmpty()) return;
    const ObjID guild(answer.GuildInfo()->GuildID());
    // The comparison also clears m_askedGuild, so one click leads to one jump at most: a second
    // answer for the same guild ends at the IsEmpty test above.
    if (guild != std::exchange(m_askedGuild, {})) return;  // another window has asked for this guild
    GoToGuild(answer, *this, m_param);
}

void GUI_MailBoxWindow::OnClickPlace(bool ofAttacker) {
    const Mail mail = Chosen();
    const auto detail = Detail();
    const auto place = mail && detail ? PlaceOf(*mail, *detail, ofAttacker) : std::nullopt;
    // Without a place the mail box stays open; it closes only once a search has been sent.
    if (!place) return;
    SendHandle::SendGS_FIELD_POS_SEARCH_REQ(*place, EnumFieldObjectFindType::Normal);
    Close();
}
void GUI_MailBoxWindow::OnClickShop() {
    const Mail mail = Chosen();
    if (!mail) return;
    // Read out before Close, so that nothing of the window is needed afterwards.
    const int kind = mail->CashPackageKind;
    Close();
    GUI_ShopWindow::OpenPackage(kind);
}
void GUI_MailBoxWindow::OnClickOffered(const OfferedReward& row) {
    const UISheet& sheet = *offer->shopMailSheet;
    const SceneObject* const at = sheet.FindBlockGameObjectAt(sheet.GetIndexOf(row));
    // With no scene object for the row there is nothing to place the tooltip at, so none opens.
    if (at) Util::OpenToolTip(row.reward, *at, {.positionOffset = {0, 40}});
}

void GUI_MailBoxWindow::OnClickBlock() {
    const Mail mail = Chosen();
    if (!mail) return;
    const auto sender = static_cast<std::int64_t>(mail->HostUserID);
    // One button serves both directions, so the present state is looked up at each click and
    // decides which request is sent.
    const bool isBlocked = ChatManager::ChatBlockContainer().IsBlockUser(sender);
    if (isBlocked) {
        AskOnce<proto::GS_CHAT_BLOCK_DELETE_ACK>(
            [&] { return SendHandle::SendUnBlockChat({sender}, mail->SendUserName); });
    } else {
        AskOnce<proto::GS_CHAT_BLOCK_SET_ACK>(SendHandle::SendBlockChat, sender, mail->SendUserName);
    }
}
void GUI_MailBoxWindow::OnClickWrite(bool answers) {
    const Mail mail = answers ? Chosen() : nullptr;
    // An answer needs both the sender's ID and name, because the popup accepts its receiver only
    // as a matching pair. Without answers, mail is null and the popup opens with ID 0, so the
    // player has to search for someone.
    if (answers && (!mail || mail->HostUserID == 0 || mail->SendUserName.empty())) return;
    Open<GUI_MailWritePopup>({.userID = mail ? mail->HostUserID : 0, .userName = mail ? mail->SendUserName : ""});
}

void GUI_MailBoxWindow::OnClickTranslation() {
    const Mail mail = Chosen();
    if (mail && mail->MailType == EnumMail::GuildBookmark) return Translate();  // a bookmark can't be copied
    Open<GUI_ChatMenuPopup>(
        {.translate = {this, &GUI_MailBoxWindow::Translate}, .copy = {this, &GUI_MailBoxWindow::Copy}});
}
void GUI_MailBoxWindow::Translate() {
    const Mail mail = Chosen();
    if (!mail || !CanTranslateMail(mail->MailType) || !TranslateHelper::CanExecTranslate()) return;
    // With a fitting translation at hand, this flip is all it takes to switch between the two
    // texts; ShowMail then redraws without a request.
    m_isTranslated = !m_isTranslated;
    if (!mail->TraslatedText.empty() && mail->TraslatedLanguage == TranslateHelper::GetTranslateCode())
        return ShowMail();
    // Overrides the flip, since no translation in the present language is stored. If the language
    // changed while a translation was shown, the flip has just given false, yet the player is to
    // see the new translation.
    m_isTranslated = true;
    // Keeps a copy of the ID and neither the mail nor the window, so a late result is still stored
    // under the right mail after the choice has changed.
    const auto keep = [id = mail->MyObjID](const TransData& translated) {
        User::MailContainer().SetTranslation(id, translated.dstText, translated.dstLanguage);
        // Raised after storing, so whoever handles the event already finds the translation in the
        // container.
        Raise(MAIL_TRANSLATED{id, translated.dstText, translated.dstLanguage});
    };
    TranslateHelper::Instance().Translate(mail->GetContents(), keep);
}
void GUI_MailBoxWindow::Copy() {
    const Mail mail = Chosen();
    if (!mail || !IsCustomMail(mail->MailType)) return;
    // Takes the text from the label and not from the mail, so the player copies what is on the
    // screen.
    ZQPlugin::CopyStringToClipboard(head->lbl_Contents->text);
    ToastMessage::Show(Util::Text("MAIL_MESSAGE_COPY_DONE"));
}

}  // namespace game
