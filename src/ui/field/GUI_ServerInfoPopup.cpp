/*
 * Tells the player whether he may move to the server in m_param, and why not if he can't. The
 * verdict comes in with the parameters and stays fixed while the popup is open; the texts, the
 * colour and the move button are derived from it. ShowAll draws everything, while ShowMessage also
 * runs each second on its own. The move itself isn't made here: the button leads on to the popup
 * with the requirements.
 */
#include "ui/field/GUI_ServerInfoPopup.h"

#include <algorithm>

#include "core/time/TimeCheck.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CHRONICLE_INFO.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/player/ServerListManager.h"
#include "model/player/UserBaseData.h"
#include "net/Error.h"
#include "net/RuntimeData.h"
#include "ui/controls/Controls.h"
#include "ui/field/GUI_ServerRequirementsInfoPopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {
using Verdict = proto::Error;

void GUI_ServerInfoPopup::OnBuilt() {
    using Me = GUI_ServerInfoPopup;
    NeedParam(m_param);
    m_titleLabels = {lbl_Title};
    btn_Move->tweenTarget = nullptr;
    Draws(&Me::ShowAll);
    // The message may hold a countdown, so it is redrawn each second without the rest of the
    // popup.
    Every(1s, &Me::ShowMessage);
    BindControlEvent(btn_Move, &Me::OnClick_ChangeServer);
    BindControlEvent(btn_Help, &Me::OnClick_Help);
}
bool GUI_ServerInfoPopup::IsOwn() const {
    return m_param.serverID == static_cast<std::uint64_t>(LocalData::ServerID);
}

void GUI_ServerInfoPopup::ShowAll() {
    SetCaption(Util::TextFormat("COMMON_UI_POPUP_TITLE_SERVER_TRANS_INFO", m_param.serverID) + "  " +
               (IsOwn() ? Util::Text("COMMON_UI_POPUP_TITLE_CURRENT_SERVER") : ""));
    // A server that isn't in the list gets no age or limits, and its move button can't be used;
    // the message still appears, as it needs only the verdict.
    const auto server = Global::ServerListManager().GetData(m_param.serverID);
    if (server) {
        ShowAge(*server);
        ShowLimits(*server);
    }
    ShowMessage();
    SetUsable(btn_Move, server && !RuntimeData::IsInAwayServer() && !IsOwn() && m_param.verdict == Verdict::E_SUCCCEED);
}
// From the first full day on, the age is a number of days, such as "12D". Before that it is a
// digital time counted from Birth, which is scaled by 1000 for the time helper, like the cool time
// in TextOf.
void GUI_ServerInfoPopup::ShowAge(const ServerListObj& server) {
    const int days = server.AgeInDays();
    const std::string age =
        days > 0 ? Util::TextFormat("COMMON_UI_POPUP_SERVER_MOVE_TIME_ABOVE", std::to_string(days) + "D")
                 : Util::TextFormat("COMMON_UI_POPUP_SERVER_MOVE_TIME_BELOW",
                                    Util::RealTimeSpanToDigitalString(server.Birth * 1000, {.absolutely = true}));
    lbl_Birth->text = Util::TextFormat("COMMON_UI_POPUP_SERVER_CREATE_INFO",
                                       Util::MakeLabelColorBBCodeText(age, FONT_COLOR::SKYBLUE_2));
}
// The highest battle power and level with which a player may move there. Both grow with the server's age.
void GUI_ServerInfoPopup::ShowLimits(const ServerListObj& server) {
    // Either of the two verdicts brings up both limits, so a player who fails on level sees the
    // battle power limit as well.
    const bool isTooStrong = m_param.verdict == Verdict::E_TRANS_SERVER_FAIL_BATTLEPOWER ||
                             m_param.verdict == Verdict::E_TRANS_SERVER_FAIL_USERLEVEL;
    Show(lbl_MaxLimitBattlePower, isTooStrong);
    Show(lbl_MaxLimitCastleLV, isTooStrong);
    if (!isTooStrong) return;
    // The clamp keeps the age inside the table's span: a server older than SERVER_AGE_MAX gets the
    // limits for SERVER_AGE_MAX. Both bounds of a row are inclusive.
    const auto age = std::clamp<std::int64_t>(server.AgeInDays(), 0, COMMON_TRANS_INFO::SERVER_AGE_MAX);
    const auto rows = COMMON_TRANS_INFO::Instance().GetTABLE();
    const auto row = std::ranges::find_if(
        rows, [age](const COMMON_TRANS_INFO::tagTABLE& row) { return row.AgeMin <= age && age <= row.AgeMax; });
    // Takes the column as a pointer to member, so one lambda serves both limits. The check for the
    // end comes before the row is read; without a matching row the label is blank.
    const auto show = [&](Label& label, std::string_view text, auto limit) {
        label.text =
            row == rows.end() ? "" : Util::TextFormat(text, Util::MakeAmountString((*row).*limit, {.fullset = true}));
        Util::LabelColorTo(&label, FONT_COLOR::RED_1);
    };
    show(*lbl_MaxLimitBattlePower, "COMMON_UI_POPUP_SERVER_MOVE_BATTLEPOWER",
         &COMMON_TRANS_INFO::tagTABLE::BattlePower);
    show(*lbl_MaxLimitCastleLV, "COMMON_UI_POPUP_SERVER_MOVE_USERLEVEL", &COMMON_TRANS_INFO::tagTABLE::UserLevel);
}

// Name of the chronicle step that a server must have reached before players can move there.
static std::string OpeningChronicle() {
    constexpr int kTransfer = 9;
    const auto& chronicle = COMMON_CHRONICLE_INFO::Instance();
    // The way goes from the contents entry to its starting step. If either is absent the name is
    // empty, and the message is shown without it.
    const auto* const content = chronicle.GetCHRONICLECONTENTS(kTransfer, 0);
    const auto* const step = content ? chronicle.GetTABLENEW(content->ChronicleStartKIND) : nullptr;
    return step ? Util::Text(step->Text_Title) : "";
}
static std::string TextOf(Verdict verdict, const std::string& player) {
    const std::int64_t waitsUntil = User::UserBaseData().TransCoolTime * 1000;
    switch (verdict) {
        case Verdict::E_SUCCCEED:
            return Util::TextFormat("COMMON_UI_POPUP_SERVER_MOVE_PASS", player);
        case Verdict::E_TRANS_SERVER_FAIL_TARGET_CHRONICLE:
            return Util::TextFormat("COMMON_UI_POPUP_SERVER_TRANS_NOTICE_02", OpeningChronicle());
        case Verdict::E_TRANS_SERVER_FAIL_SERVER_IN_TOURNAMENT:
            return Util::Text("COMMON_UI_POPUP_SERVER_MOVE_FAIL_SERVER_INVASION");
        case Verdict::E_TRANS_SERVER_FAIL_COOLTIME:
            // The verdict doesn't change when the waiting time runs out, so the clock is checked
            // here. While time is left the text counts down; after that the general refusal takes
            // its place.
            if (!Util::IsTimeExpired(RealTimer::ToUtcTimeFrom(waitsUntil))) {
                return Util::TextFormat("COMMON_UI_POPUP_SERVER_MOVE_STAND_TIME", player,
                                        Util::RealTimeSpanToDigitalString(waitsUntil, {.absolutely = true}));
            }
            [[fallthrough]];
        // Battle power and level end up here too; ShowLimits gives the details for them.
        default:
            return Util::TextFormat("COMMON_UI_POPUP_SERVER_MOVE_FAIL", player);
    }
}
void GUI_ServerInfoPopup::ShowMessage() {
    constexpr std::uint32_t kPasses = 0x4C5E9D4C, kFails = 0xBF64474C;
    const std::string player = User::UserBaseData().UserName;
    lbl_ServerMessage->text =
        IsOwn() ? Util::TextFormat("COMMON_UI_POPUP_SERVER_MOVE_CURRENT", player) : TextOf(m_param.verdict, player);
    // The player's own server gets the colour of a refusal whatever the verdict says, just as its
    // text ignores the verdict.
    const bool passes = !IsOwn() && m_param.verdict == Verdict::E_SUCCCEED;
    spr_MessageBG->color = Util::MakeRGBAToColor(passes ? kPasses : kFails);
}

void GUI_ServerInfoPopup::OnClick_ChangeServer() {
    // Tested again at the click, because the button was set at the last ShowAll and the player may
    // have entered an away server since.
    if (IsOwn()) return;
    if (RuntimeData::IsInAwayServer()) {
        ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
        return;
    }
    Open<GUI_ServerRequirementsInfoPopup>({.serverID = m_param.serverID, .cost = m_param.cost});
}
void GUI_ServerInfoPopup::OnClick_Help() {
    constexpr int kRules = 1;
    std::string text;
    for (const auto& rule : COMMON_TRANS_INFO::Instance().GetCollectGUIDE_INFO(kRules)) {
        text += Util::Text(rule.TextKey) + "\n";
    }
    // Without any rules in the table there is no message box.
    if (text.empty()) return;
    MessageBox::ShowScrollMessage(MessageBoxDefine::MSGID_NOTIFYONLY,
                                  Util::Text("COMMON_UI_POPUP_TITLE_SERVER_TRANS_RULE_INFO"), text, MessageBox::Ok);
}

static const Named<GUI_ServerInfoPopup> s_named;

}  // namespace game
