/*
 * Judges a typed name in two stages: local checks run on every change, and a name that passes them
 * is sent to the server after a pause. Look restarts the pause, AskInAWhile ends it with Ask, and
 * OnFound shows the answer or asks again if the text has changed. m_rest holds the pause that is
 * running, and m_asked holds the name whose answer is awaited. OnClickChange stands outside this
 * loop: it repeats the local checks and sends the change without waiting for the answer.
 */
#include "ui/player/GUI_CommanderNickNameChangePopup.h"

#include "core/content/Defines.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_TICKET_INFO.h"
#include "data/typed/PlayerText.h"
#include "data/typed/UnicodeFilterZQ.h"
#include "engine/Named.h"
#include "engine/Text.h"
#include "model/User.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/proto/GS_USER.h"
#include "requests/Player.h"
#include "ui/controls/Controls.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

using Me = GUI_CommanderNickNameChangePopup;
static constexpr int kTicket = 1;  // the ticket for changing names, in COMMON_ITEM_TICKET_INFO

void Me::OnBuilt() {
    Draws(&Me::Begin);
    Draws(&Me::ShowPrice, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    BindControlEvent(*ipt_nickName, ipt_nickName->onChange, &Me::OnTyped);
    BindControlEvent(btn_changeTicket, &Me::OnClickChange);
    BindControlEvent(btn_changeGold, &Me::OnClickChange);
    ReceivePacket(&Me::OnFound);
}
void Me::Begin() {
    ipt_nickName->characterLimit = COMMON_CONST_INFO::USER_NAME_MAX;
    Look();
}
void Me::OnClosed(bool) {
    // Without this, a pause that began before closing would still end in a question to the server.
    m_rest.stop();
    m_asked.clear();
    ipt_nickName->setSelected(false);
}

// The price is a ticket if the player has one, else gold. The server decides in the same way.
void Me::ShowPrice() {
    std::int64_t tickets = 0, gold = 0;
    if (const auto* const row = COMMON_ITEM_TICKET_INFO::Instance().GetTABLE(kTicket)) {
        for (const ObjID& price : row->Consumptions) {
            if (price.Category() != EnumCategory::Item) continue;
            const std::int64_t held = User::InventoryContainer().GetItemCount(price.ContentID());
            // Shows the full price or nothing: if the price is 1 and the player holds 3, this
            // gives 1, and if he holds none, it gives 0 and the gold side appears.
            tickets = held < price.Value1() ? 0 : price.Value1();
        }
        gold =
            ObjIDAnalyzer::FindInProperties(row->Properties, EnumCategory::Resource, EnumResourcePoint::Gold).Value1();
    }
    // The two conditions exclude each other, so exactly one of the two roots, each with its own
    // button, is active.
    Root_Ticket->setActive(tickets > 0);
    Root_Gold->setActive(tickets < 1);
    lbl_ticketCount->text = std::to_string(tickets);
    const bool canPay = User::ResourcePointContainer().GetAmount(EnumResourcePoint::Gold) >= gold;
    const std::string price = Util::MakeAmountString(gold);
    lbl_GoldCout->text = canPay ? price : Util::MakeLabelColorBBCodeText(price, FONT_COLOR::RED_1);
}

// The name

Me::Finding Me::LookAtName() const {
    const std::string& name = *ipt_nickName->value;
    // An empty field counts as Nothing only until the first typing. After that its length of 0 is
    // measured against the limits like that of any other text.
    if (!m_isTouched && name.empty()) return Finding::Nothing;
    const auto length = static_cast<int>(engine::units(name));
    if (length < COMMON_CONST_INFO::USER_NAME_MIN || length > COMMON_CONST_INFO::USER_NAME_MAX) return Finding::Length;
    if (Util::IsSpecialChar(name) || !UnicodeFilterZQ::Instance().IsSupportString(name)) return Finding::Letters;
    // Comes before the search for banned words, so the player's present name is reported as his
    // own even if that search would reject it.
    if (name == User::UserBaseData().UserName) return Finding::Own;
    const bool isBanned = Util::HasBannedWordInWord(name, Util::CheckFull::Yes) || Util::HasBannedCharacterInWord(name);
    return isBanned ? Finding::Letters : Finding::Good;
}
void Me::ShowFinding(Finding finding) {
    // The index is the number of the Finding, so the order must follow the enum: Good is 0, Own is
    // 4, Taken is 6. The two blanks belong to Nothing and Unknown, which show no message.
    static constexpr std::string_view kTexts[] = {
        "COMMANDER_NAME_CHANGE_MESSAGE_01", "", "COMMANDER_NAME_CHANGE_MESSAGE_02", "COMMANDER_NAME_CHANGE_MESSAGE_04",
        "COMMANDER_NAME_CHANGE_ER_2",       "", "COMMANDER_NAME_CHANGE_MESSAGE_03"};
    const std::string_view text = kTexts[static_cast<std::size_t>(finding)];
    lbl_err->text = text.empty() ? "" : Util::Text(text);
    Util::LabelColorTo(lbl_err, finding == Finding::Good || text.empty() ? FONT_COLOR::GRAY_1 : FONT_COLOR::RED_1);
}

void Me::OnTyped() {
    // Must be set before Look, because LookAtName reads it to tell an untouched field from one
    // that was emptied.
    m_isTouched = true;
    Look();
}
void Me::Look() {  // only the server knows whether somebody has a good name already
    m_rest.stop();
    const Finding finding = LookAtName();
    // A name that passes here is shown as Unknown, which leaves the label blank until OnFound can
    // say Good or Taken.
    ShowFinding(finding == Finding::Good ? Finding::Unknown : finding);
    if (finding == Finding::Good) m_rest = run(AskInAWhile());
}
Routine Me::AskInAWhile() {
    co_await seconds(1.357);
    Ask();
}
void Me::Ask() {
    const std::string name = ipt_nickName->value;
    // If AskOnce returns false, m_asked keeps its earlier value, so the next answer is still
    // compared with the name it was asked for.
    if (AskOnce<proto::GS_USER_FIND_NAME_ACK>(SendHandle::SendGS_USER_FIND_NAME_REQ, name)) m_asked = name;
}
void Me::OnFound(const proto::GS_USER_FIND_NAME_ACK* answer, const IPACKET_ERROR* error) {
    using proto::Error;
    // Takes the name out before Ask can store a new one, so each answer uses up one question.
    const std::string asked = std::exchange(m_asked, {});
    // The answer no longer matters if the text now fails a local check. If a new pause is running,
    // that pause will ask by itself.
    if (LookAtName() != Finding::Good || m_rest) return;
    if (asked != *ipt_nickName->value) return Ask();  // the player has changed the name meanwhile
    // The two errors for an unknown user mean that the name is free. Any other error counts as
    // taken, and without an error the name is taken if the answer contains a user.
    const bool isTaken = error ? !Is(error, Error::E_INVALID_USER) && !Is(error, Error::E_USER_NAME_NOT_FOUND)
                               : answer && !answer->User().empty();
    ShowFinding(isTaken ? Finding::Taken : Finding::Good);
}

// Also sends a name that seems to be taken, as the server decides.
void Me::OnClickChange() {
    const auto tellLimits = [](std::string_view text) {
        ToastMessage::Show(Util::TextFormat(text, COMMON_CONST_INFO::USER_NAME_MIN, COMMON_CONST_INFO::USER_NAME_MAX));
    };
    // Of the findings left to the default, LookAtName returns only Good, since Unknown and Taken
    // come from Look and OnFound.
    switch (LookAtName()) {
        case Finding::Nothing:
        case Finding::Length:
            return tellLimits("COMMANDER_NAME_LENGTH");
        case Finding::Letters:
            return tellLimits("COMMON_ERROR_WRONG_NAME");
        case Finding::Own:
            return void(ToastMessage::Show(Util::Text("COMMANDER_NAME_CHANGE_ER_2")));
        default:
            break;
    }
    // If the request can't be sent, the popup stays open with the typed name and no sound is
    // played.
    if (!SendHandle::SendGS_USER_NAME_UPDATE_REQ(*ipt_nickName->value, kTicket)) return;
    SoundManager::Play_SFX(Defines::SFX_UI_CHANGENICKNAME);
    Close();
}

static const Named<Me> s_named;

}  // namespace game
