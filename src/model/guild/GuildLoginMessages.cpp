/*
 * Holds messages in a queue and shows them one at a time: Push works out how long each stays, and
 * Update opens the next once the frame clock passes the end of the current one.
 */
#include "model/guild/GuildLoginMessages.h"

#include <algorithm>
#include <utility>

#include "core/Windows.h"
#include "core/text/Text.h"
#include "engine/Frame.h"
#include "ui/guild/GUI_GuildLoginToastMessageGadget.h"

namespace game {

Ptr<GuildLoginMessages> GuildLoginMessages::New() {
    return std::make_shared<GuildLoginMessages>();
}
double GuildLoginMessages::CalcStringTime(std::string_view text) {
    // Each UTF-16 unit adds 0.05 seconds, with 2 seconds as the least: 30 units stay 2 seconds,
    // 100 units 5.
    return std::max(2.0, 0.05 * static_cast<double>(ToUtf16(text).size()));
}

void GuildLoginMessages::Push(GuildLoginMessage message) {
    if (message.Message.empty()) return;
    message.keepAliveTimeSec = CalcStringTime(message.Message);
    m_waiting.push_back(std::move(message));
}
void GuildLoginMessages::Update() {
    const double now = engine::frame().realTime;
    if (now < m_endTime || m_waiting.empty()) return;
    m_endTime = now + m_waiting.front().keepAliveTimeSec;
    Windows::Open<GUI_GuildLoginToastMessageGadget>(std::move(m_waiting.front()));
    m_waiting.pop_front();
}

}  // namespace game
