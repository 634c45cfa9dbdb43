#include "net/connection/OpenRequests.h"

#include <algorithm>

#include "net/messages/Protocol.h"

namespace game {

void OpenRequests::Add(ePACKET_ID request) {
    const std::vector<ePACKET_ID> answers = AnswersOf(request);
    if (!answers.empty()) m_waiting.push_back({++m_last, answers.front()});
}
void OpenRequests::End(ePACKET_ID answer) {
    const auto oldest = std::ranges::find(m_waiting, answer, &Request::answer);
    if (oldest == m_waiting.end()) return;
    m_answered = oldest->number;
    m_waiting.erase(oldest);
}
void OpenRequests::PassTime(double seconds) {
    for (Request& request : m_waiting) request.seconds += seconds;
    std::erase_if(m_waiting, [](const Request& request) { return request.seconds > kLongestWait; });
}
void OpenRequests::Clear() {
    m_waiting.clear();
}

int OpenRequests::Latest(ePACKET_ID answer) const {
    int number = 0;
    for (const Request& request : m_waiting) {
        if (request.answer == answer) number = request.number;
    }
    return number;
}
bool OpenRequests::Waits(int number) const {
    return std::ranges::count(m_waiting, number, &Request::number) > 0;
}

}  // namespace game
