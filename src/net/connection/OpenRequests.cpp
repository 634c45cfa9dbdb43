/*
 * Add lists a request before it leaves, or refuses it when the rules forbid a second one. End
 * takes the oldest match off the list and holds it as the answered one until EndDelivery, so that
 * receivers can ask for its number. PassTime ends waits for which no answer came. Requests are
 * appended with growing numbers, so the list stays in the order of sending, and the search for the
 * oldest or latest relies on that.
 */
#include "net/connection/OpenRequests.h"

#include <algorithm>
#include <string_view>

#include "core/BlockScreen.h"
#include "core/GameFlow.h"
#include "engine/Clock.h"
#include "net/messages/Protocol.h"

namespace game {

static constexpr std::string_view kBlockedID = "Sync";

bool OpenRequests::Add(ePACKET_ID request, std::span<const std::uint8_t> bytes) {
    const std::vector<ePACKET_ID> answers = AnswersOf(request);
    // A request without an answer is never listed, gets no number and may always leave.
    if (answers.empty()) return true;
    const SendRule rule = GameFlow::IsInGame() ? SendRuleOf(request) : SendRule::Always;
    const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    // The hash tells orders of one kind apart: two with different bytes may both wait. For the
    // other rules it stays 0, so that the comparison below ignores the content.
    const std::size_t content = rule == SendRule::OnceEach ? std::hash<std::string_view>()(text) : 0;
    const auto isSame = [&](const Request& other) {
        return other.protocol == request && other.rule == rule && other.content == content;
    };
    const auto same = std::ranges::find_if(m_waiting, isSame);
    if (rule != SendRule::Always && same != m_waiting.end()) {
        Remind(same->number);
        return false;
    }
    m_waiting.push_back({++m_last, request, answers.front(), rule, content, engine::steadyClock()});
    if (rule == SendRule::OnceBehindScreen) Util::ShowWaitingBlockScreen(kBlockedID);
    return true;
}

void OpenRequests::End(ePACKET_ID answer) {
    const auto oldest = std::ranges::find(m_waiting, answer, &Request::answer);
    if (oldest == m_waiting.end()) return;
    // Copied before the erase, which makes the iterator invalid.
    m_answered = *oldest;
    m_waiting.erase(oldest);
    if (m_answered.rule == SendRule::OnceBehindScreen && !BlocksTouches()) Util::HideWaitingBlockScreen(kBlockedID);
}
void OpenRequests::PassTime(double seconds) {
    // Compared before and after, so that the screen is hidden only when the last block runs out. A
    // request stops blocking after 10 seconds but stays listed, and still refuses its like, until
    // 40.
    const bool blocked = BlocksTouches();
    for (Request& request : m_waiting) request.seconds += seconds;
    std::erase_if(m_waiting, [](const Request& request) { return request.seconds > kLongestWait; });
    if (blocked && !BlocksTouches()) Util::HideWaitingBlockScreen(kBlockedID);
}
// The numbers go on from m_last, so a number from before never matches a later request.
void OpenRequests::Clear() {
    m_waiting.clear();
    Util::ClearWaitingBlockScreen();
}

int OpenRequests::Latest(ePACKET_ID answer) const {
    int number = 0;
    // No early exit: the last match is the latest request.
    for (const Request& request : m_waiting) {
        if (request.answer == answer) number = request.number;
    }
    return number;
}
bool OpenRequests::Waits(int number) const {
    return std::ranges::count(m_waiting, number, &Request::number) > 0;
}
bool OpenRequests::Waits(int first, int last) const {
    return std::ranges::any_of(m_waiting,
                               [&](const Request& each) { return first <= each.number && each.number <= last; });
}
bool OpenRequests::Waits(ePACKET_ID request) const {
    return std::ranges::count(m_waiting, request, &Request::protocol) > 0;
}
bool OpenRequests::BlocksTouches() const {
    return std::ranges::any_of(m_waiting, [](const Request& request) {
        return request.rule == SendRule::OnceBehindScreen && request.seconds <= request.blocksUntil;
    });
}
void OpenRequests::Remind(int number) {
    const auto request = std::ranges::find(m_waiting, number, &Request::number);
    if (request == m_waiting.end() || request->rule != SendRule::OnceBehindScreen) return;
    // If the request has waited 14 seconds, it now blocks until 24.
    request->blocksUntil = request->seconds + kLongestBlock;
    Util::ShowWaitingBlockScreen(kBlockedID);
}
double OpenRequests::AnsweredAfter() const {
    return m_answered.number == 0 ? 0 : engine::steadyClock() - m_answered.sentAt;
}

}  // namespace game
