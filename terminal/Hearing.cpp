/*
 * Turns events into printed lines and keeps track of whether the player has had an answer since
 * his touch. Tell marks the shared Turn as heard, while Print leaves that mark alone, so hints to
 * wait and posters don't pass for an answer. A refusal by the server travels in steps: HearAnswer
 * stores its text in a static, TakeRefusal moves it into the object, and TellRefusal says it after
 * a short delay unless something else has been heard meanwhile.
 */
#include "terminal/Hearing.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "terminal/Moment.h"
#include "terminal/Names.h"
#include "terminal/Page.h"
#include "terminal/Screen.h"
#include "terminal/Turn.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"

namespace game {

static std::string s_refusal;  // why the server has refused something: many windows don't say it
static double s_loggedInAt = 0;
static void HearAnswer(ePACKET_ID answer, const void*, const IPACKET_ERROR* error) {
    if (answer == ePACKET_ID::GS_LOGIN_ACK || answer == ePACKET_ID::GS_LOGIN_RELOGIN_ACK)
        s_loggedInAt = engine::frame().realTime;
    const bool isGood = answer == ePACKET_ID::GS_USER_FIND_NAME_ACK;  // this error means that a name is free
    if (error && !isGood) s_refusal = NetErrorHelper::GetErrorMsg(static_cast<proto::Error>(error->code));
}

void Hearing::Print(std::string_view about, const std::vector<std::string>& words) {
    Lines lines;
    Put(lines, about, words);
    for (const std::string& line : lines) m_print(line);
}
void Hearing::Tell(const std::string& news) {
    Print("*", {news});
    m_turn.hasHeard = true;
}
// Uses Print and not Tell: a hint to wait must not set hasHeard, since the real answer is still to
// come.
void Hearing::TellToWait(const Seen& seen) {
    if (std::exchange(m_turn.isToldToWait, true)) return;
    const bool isLoading = !seen.isPlaying && (seen.parts.empty() || IsLeavingPlace());
    Print("*", {Said(seen.isBlocked && !GameFlow::IsInFilm() ? "One moment: the server is asked ..."
                     : isLoading                             ? "One moment: the next place is loaded ..."
                                                             : "One moment: this plays to its end ...")});
}
// The stored text also marks that it has been told, so a reason that changes while the client is
// still stuck isn't printed.
void Hearing::TellStuck(bool isStuck) {
    if (!isStuck) return m_stuck.clear();
    if (m_stuck.empty()) Print("stuck", {m_stuck = WhyStuck()});
}

bool Hearing::TellNotices(const Seen& seen) {
    bool isNew = false;
    for (const std::string& notice : seen.news) {
        if (std::ranges::find(m_notices, notice) != m_notices.end()) continue;
        Tell(notice);
        // Added at once, so that a notice that stands twice in seen.news is told once.
        m_notices.push_back(notice);
        isNew = true;
    }
    if (!seen.isBlocked) m_notices = seen.news;  // a screen that waits for an answer may hide some
    constexpr double kForgotten = 4 * 3600;      // seconds: then the same words tell of something new
    const double now = engine::frame().realTime;
    for (const std::string& poster : seen.posters) {
        // The time is renewed at each sight, so a poster that stays visible isn't repeated,
        // however long it hangs there. One last seen at 100 s is printed again if it returns after
        // 14500 s.
        const auto [known, isFirst] = m_posters.try_emplace(poster, now);
        if (isFirst || std::exchange(known->second, now) < now - kForgotten) Print("*", {poster});  // answers no touch
    }
    return isNew;
}
void Hearing::TellNews(const Seen& seen, bool isAtHome) {
    const Listener player{m_notices, FrontWindow(seen), isAtHome, m_whyClosed,
                          [this](const std::string& news) { Tell(news); }};
    for (const auto& news : m_news) engine::guarded("news", [&] { news->Update(player); });
}
bool Hearing::IsServerSilent() const {
    // Finger::TryAgain lets this range begin one above the last request sent before the touch, so
    // older requests don't count.
    return NetGame::Instance().Requests().Waits(m_turn.asked.first, m_turn.asked.last);
}
bool Hearing::HasLoggedIn() const {
    return s_loggedInAt > m_turn.at;
}
void Hearing::TakeRefusal() {
    NetGame::Instance().AddPostPacketReceiver(HearAnswer, NetGame::ePacketReceiverPriority::UILevel);
    if (s_refusal.empty()) return;
    m_refusal = std::exchange(s_refusal, {});
    m_refusedAt = engine::frame().realTime;
    // What was said before the refusal can't be about it. From here on, hasHeard shows whether the
    // client speaks up before TellRefusal does.
    m_turn.hasHeard = false;  // the client may still say something about it
}
void Hearing::TellRefusal(bool isAtHome) {
    constexpr double kReaction = 0.5;  // seconds
    if (m_refusal.empty() || engine::frame().realTime < m_refusedAt + kReaction) return;
    // Taken out before the check below, so a refusal that isn't told now is dropped and doesn't
    // turn up later.
    const std::string refusal = std::exchange(m_refusal, {});
    if (!m_turn.hasHeard && isAtHome) Tell(Said("The server refuses this:") + " " + OneLine(refusal));
}

}  // namespace game
