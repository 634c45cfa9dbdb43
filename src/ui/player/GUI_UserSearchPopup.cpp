/*
 * Finds players by name and reports the one chosen. A click on the search button checks the text,
 * keeps it in m_wanted and sends it; the answer empties m_wanted, passes through FoundUsers and
 * fills the sheet. A second kind of answer ends in the same list. While m_wanted holds a name, the
 * event bound to Search asks for it again. The caller hears onChosen for a pick, and onClosed at
 * the end with m_chosen telling whether there was one.
 */
#include "ui/player/GUI_UserSearchPopup.h"

#include "core/text/Text.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/GS_USER.h"
#include "requests/Player.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void GUI_UserSearchPopup::OnBuilt() {
    using Me = GUI_UserSearchPopup;
    TakeParam(m_param);
    BindControlEvent(m_btnSearch, &Me::OnClick_Search);
    BindSheetEvent(m_sheetSearchList, eSheetEvent::ItemClicked, &Me::OnChosen);
    RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, &Me::Search);
    ReceivePacket(&Me::OnFound);
    ReceivePacket(&Me::OnNameFound);
}

void GUI_UserSearchPopup::OnRefreshed(const Param&, bool opening) {
    // Reset only on opening, so that a later refresh doesn't forget a pick.
    if (opening) m_chosen = false;
    // Forgets a search that is still waiting, so the event can't send it again.
    m_wanted.clear();
    Util::TextTo(m_inputSearch, "CHAT_UI_CONTENTS_NO_SUBSTANCE");
    m_inputSearch->value = m_param.userName;
    m_sheetSearchList->ClearAllItems();
    Show(m_goEmpty, false);  // there was no search yet
}
void GUI_UserSearchPopup::OnClosed(bool forced) {
    if (!forced) m_param.onClosed(m_chosen);  // otherwise another window has taken its place
}

// Shows a toast with the reason whenever it returns false. An empty name is refused first; the
// player's own name is refused only if canFindSelf is false.
bool CanSearchFor(const std::string& name, bool canFindSelf) {
    const bool isOwn = !canFindSelf && name == User::UserName();
    const std::string_view refusal = name.empty() ? "CHAT_UI_ERROR_NO_SUBSTANCE"
                                     : isOwn      ? "CHAT_ERROR_SELF_FIND"
                                                  : std::string_view();
    if (!refusal.empty()) ToastMessage::Show(Util::Text(refusal));
    return refusal.empty();
}
void GUI_UserSearchPopup::OnClick_Search() {
    const std::string name = m_inputSearch->value;
    if (!CanSearchFor(name, m_param.canFindSelf)) return;
    // Counts UTF-16 units rather than bytes: "é" takes two bytes in UTF-8, yet counts as one here
    // and is refused.
    if (ToUtf16(name).size() < 2) {
        ToastMessage::Show(Util::Text("CHAT_ER_SEARCH_MORE_2_LETTER"));
        return;
    }
    // While an answer is awaited the click does nothing, and the typed text stays in the field for
    // another try.
    if (IsAsking<proto::GS_USER_FIND_NAME_NEW_ACK>()) return;
    m_wanted = name;
    m_inputSearch->value = "";
    Search();
}
void GUI_UserSearchPopup::Search() {
    // The event can call this when no search is waiting.
    if (m_wanted.empty()) return;
    AskOnce<proto::GS_USER_FIND_NAME_NEW_ACK>(SendHandle::SendGS_USER_FIND_NAME_NEW_REQ, m_wanted);
}

void GUI_UserSearchPopup::OnFound(const proto::GS_USER_FIND_NAME_NEW_ACK* answer, const IPACKET_ERROR* error) {
    // Cleared even if the answer is an error, so that the event doesn't repeat a failed search.
    m_wanted.clear();
    if (!NetErrorHelper::ShowErrorMsg(error) && answer) ShowUsers(FoundUsers(answer->User(), m_param.canFindSelf));
}
void GUI_UserSearchPopup::OnNameFound(const proto::GS_USER_FIND_NAME_ACK* answer, const IPACKET_ERROR* error) {
    if (!NetErrorHelper::ShowErrorMsg(error) && answer) ShowUsers(FoundUsers(answer->User(), true));
}
std::vector<FoundUser> FoundUsers(const proto::List<proto::INFO_USER>& users, bool withSelf) {
    std::vector<FoundUser> rows;
    for (const proto::INFO_USER& user : users) {
        // Ids of 0 or below must go before the cast to unsigned below, where -1 would become a
        // huge number.
        if (user.UserID() <= 0 || (!withSelf && user.UserID() == User::UserID())) continue;
        rows.push_back({.id = static_cast<std::uint64_t>(user.UserID()),
                        .name = Taken<std::string>(user.Name()),
                        .guildNick = Taken<std::string>(user.GuildNick()),
                        .battlePower = user.BattlePower(),
                        .imageID = BASE_INFO_EX::GetUserPortrait(user),
                        .commanderRank = user.CommanderRank(),
                        .level = user.LV()});
    }
    return rows;
}
void GUI_UserSearchPopup::ShowUsers(std::vector<FoundUser> rows) {
    // The note for an empty result thus appears only after an answer that left no rows.
    Show(m_goEmpty, rows.empty());
    m_sheetSearchList->SetItems<Block>(std::move(rows));
    m_sheetSearchList->SetViewPositionToItemAt(0);
}

void GUI_UserSearchPopup::OnChosen(FoundUser& user) {
    // Must be set before Close, since OnClosed passes it on; the caller gets onChosen first and
    // onClosed(true) after it.
    m_chosen = true;
    m_param.onChosen(user);
    Close();
}

void GUI_UserSearchPopup::Block::OnUpdatedBlock(const FoundUser& user) {
    player->Show(
        {.portrait = user.imageID, .rank = user.commanderRank, .guildNick = user.guildNick, .name = user.name});
    m_lblBattlePoint->text = Util::MakeAmountString(user.battlePower, {.fullset = true});
}

static const Named<GUI_UserSearchPopup> s_named;

}  // namespace game
