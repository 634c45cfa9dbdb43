/*
 * Keeps the player's notification choices as a list of option numbers without duplicates. SetData
 * rebuilds the list from the server's data and the stored consent to advertising; ChangePushOption
 * edits it, passes on the consent where advertising is concerned, and sends the result to the
 * server. The option for everything is a single entry, which is expanded when one option is
 * switched off.
 */
#include "model/player/PushOptionContainer.h"

#include <algorithm>

#include "core/PlayerMessage.h"
#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_NOTIFICATION_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_ENVIRONMENT.h"
#include "platform/login/ConsentCommands.h"
#include "platform/login/CorvaneLoginManager.h"
#include "requests/Player.h"

namespace game {

static void Add(std::vector<int>& options, int option) {
    if (std::ranges::count(options, option) == 0) options.push_back(option);
}

void PushOptionContainer::SetData(const proto::INFO_ENVIRONMENT& data) {
    m_pushOptionList.clear();
    if (const auto* const options = data.PushOption()) {
        for (const int option : options->ActivePushOption()) Add(m_pushOptionList, option);
    }
    if (CorvaneLoginManager::AgreesToAdverts()) Add(m_pushOptionList, PUSH_OPTION_AD);
}

// The law wants the player to see when he has agreed to advertising.
static void Confirm(bool onOff) {
    const char* const text = onOff ? "COMMON_UI_OPTION_AGREE_AD_MESSAGE" : "COMMON_UI_OPTION_DISAGREE_AD_MESSAGE";
    PlayerMessage::Notice(
        Util::Text("COMMON_UI_SETTING_PUSH_TITLE"),
        Util::TextFormat(text, Util::DateTimeToDigitalString(RealTimer::UtcNow(), {.showYear = true})),
        Util::Text("COMMON_UI_BUTTON_OK"));
}

void PushOptionContainer::ChangePushOption(int option, bool onOff) {
    if (option == PUSH_OPTION_ALL) {
        // Switching everything on leaves just that one entry, switching it off leaves none.
        m_pushOptionList.clear();
    } else if (!onOff && std::erase(m_pushOptionList, PUSH_OPTION_ALL) > 0) {  // all other options stay on
        // With rows 1, 2, 5 and 9 and a list of just 1, switching 2 off fills in 2, 5 and 9 here;
        // the erase below then takes 2 out again.
        for (const auto& row : COMMON_NOTIFICATION_INFO::Instance().GetOPTION()) {
            if (row.OPTION != PUSH_OPTION_ALL) Add(m_pushOptionList, static_cast<int>(row.OPTION));
        }
    }
    onOff ? Add(m_pushOptionList, option) : void(std::erase(m_pushOptionList, option));
    if (option == PUSH_OPTION_ALL || option == PUSH_OPTION_AD) {
        // Each login adds what the publisher's service knows about advertising.
        CorvaneLoginManager::SetAgreesToAdverts(onOff);
        CorvaneLoginManager::Execute<Corvane_UpdateAdPushStatus>(onOff);
        Confirm(onOff);
    }
    // The request carries the full list, so it has to follow all edits above.
    SendHandle::SendGS_USER_ENVIRONMENT_UPDATE_REQ(m_pushOptionList);
}

}  // namespace game
