/*
 * Decides before opening whether the player has silenced this question, and if so reports
 * RESULT_OK without showing it. OpenByManager copies the message's options into `m_option` first,
 * because IsSilenced, ShowMessage and Silence all read them. A tick only changes `m_checked` until
 * OnClickResult sees the first button and calls Silence. SettingOf decides where the choice is
 * kept: three keys belong to settings in LocalData, and other keys go to the preferences.
 */
#include "ui/messages/GUI_CheckMsgbox.h"

#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "engine/Preferences.h"
#include "ui/messages/ToastMessage.h"

namespace game {

static CacheValue<bool>* SettingOf(std::string_view key) {
    if (key == GUI_CheckMsgbox::SHOP_PREFESKEY) return &LocalData::NotUse_ShopCheckBox;
    if (key == GUI_CheckMsgbox::USE_GOLD) return &LocalData::NotUse_GoldUsePopup;
    if (key == GUI_CheckMsgbox::USE_RESOURCE) return &LocalData::NotUse_ResourceUsePopup;
    return nullptr;
}
// The current UTC day as text, made from the seconds of its midnight. Two moments of one UTC day
// give the same string, while 23:59 and 00:01 UTC give different ones, whatever the player's local
// date is.
static std::string Today() {
    const auto day = std::chrono::floor<std::chrono::days>(RealTimer::UtcNow());
    return std::to_string(Util::ConvertDateTimeToUTCSeconds(day));
}

void GUI_CheckMsgbox::OnBuilt() {
    MessageBoxDisplay::OnBuilt();
    BindControlEvent(btnCheckBoxMsg, &GUI_CheckMsgbox::OnClickCheckBox);
}

void GUI_CheckMsgbox::OpenByManager(const MessageBox::Setting& message) {
    m_option = message.customStyleParameter.Get<OPTION>();
    if (m_option.PlayerPrefsKey.empty()) m_option.ActiveCheckBox = false;  // without a key the choice can't be stored
    m_checked = false;  // a tick on another question says nothing about this one
    if (!IsSilenced()) return MessageBoxDisplay::OpenByManager(message);
    Close();  // the box may still show the last question
    MessageBox::NotifyFromGUI(MessageBoxDefine::RESULT_OK, true);
}

void GUI_CheckMsgbox::ShowMessage() {
    MessageBoxDisplay::ShowMessage();
    goRootCheckBox->setActive(m_option.ActiveCheckBox);
    goCheckBoxMsg->setActive(m_checked);
    lblCheckBoxMsg->text = m_option.CheckBoxText;
}
void GUI_CheckMsgbox::OnClickCheckBox() {
    m_checked = !m_checked;
    goCheckBoxMsg->setActive(m_checked);
}
void GUI_CheckMsgbox::OnClickResult(int buttonNo) {
    if (m_checked && buttonNo == 1) Silence();  // else the next question would be answered with yes after a no
    MessageBoxDisplay::OnClickResult(buttonNo);
}

bool GUI_CheckMsgbox::IsSilenced() const {
    const std::string& key = m_option.PlayerPrefsKey;
    if (!m_option.ActiveCheckBox) return false;
    // A setting that is off doesn't decide the matter: the key is still looked up in the
    // preferences.
    if (const auto* setting = SettingOf(key); setting && *setting) return true;
    const Preferences& stored = preferences();
    // With CheckTimer the silence lasts only for the UTC day on which it was stored. A question
    // silenced at 23:50 UTC is asked again ten minutes later.
    return stored.get(key) == "TRUE" && (!m_option.CheckTimer || stored.get(key + "_InitDate") == Today());
}
void GUI_CheckMsgbox::Silence() const {
    const std::string& key = m_option.PlayerPrefsKey;
    if (auto* setting = SettingOf(key)) {
        *setting = true;
        ToastMessage::Show(Util::Text("COMMON_UI_TOAST_RECHECK"));
        return;
    }
    preferences().set(key, "TRUE");
    // Stored even without CheckTimer, so the date is there if a question with the same key uses
    // the timer.
    preferences().set(key + "_InitDate", Today());
    preferences().save();
}

static const Named<GUI_CheckMsgbox> s_named;

}  // namespace game
