#include "terminal/Seeing.h"

#include <algorithm>
#include <cmath>

#include "app/StageManager.h"
#include "core/Enums.h"
#include "core/InputBlock.h"
#include "core/SceneChangeManager.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "net/NetGame.h"
#include "terminal/Hearing.h"
#include "terminal/Moment.h"
#include "terminal/Names.h"
#include "terminal/Prices.h"
#include "terminal/Turn.h"
#include "terminal/words/KnownWords.h"
#include "terminal/words/Said.h"
#include "ui/messages/ToastMessage.h"
#include "ui/tooltips/GUI_ToolTip.h"
#include "world/camera/GameCameraController.h"

namespace game {

constexpr double kSettling = 0.4, kReaction = 1.3;  // seconds; some hints come after one second
constexpr double kDespair = 3;                      // seconds: the view may have to move first, or something unlocks

void Seeing::Read(const std::string& price) {
    EndTyping();
    m_seen = LookAround();
    if (AsksToPay(m_seen) && !price.empty()) m_seen.parts.front().texts.push_back(price);
}
bool Seeing::IsFrontRead() const {
    return IsRead() || (m_now.isSettled && m_now.front == m_shown.front);
}
bool Seeing::HasNewWindow() const {
    return FrontWindow(m_seen) > m_shown.window;  // later ones have higher numbers
}
bool Seeing::HasCome() const {
    return !m_turn.isAwaited && HasNewWindow();
}
bool Seeing::IsAboutAnother() const {
    return SubjectOf(m_seen) != m_shown.subject;
}
void Seeing::ShowNow() {
    m_isLooking = true;
    ShowAgain();
}
void Seeing::ExpectMore() {
    m_shown.isEarly |= !m_turn.isAwaited && !m_seen.isMainScreen;
}
void Seeing::ExpectAnswer(bool isTouched) {
    m_unread = isTouched && !IsRead() ? FrontOf(m_seen) + WithoutClocks(WordsOf(m_seen)) : "";
}
// A new window can be read while its opening animation runs, but touches have to wait for the end.
bool Seeing::IsOpening() {
    const bool isNewToHim = m_turn.isAwaited || HasCome();
    if (!isNewToHim || !m_seen.isPlaying) m_now.playingWindow = FrontWindow(m_seen);
    return isNewToHim && FrontWindow(m_seen) != m_now.playingWindow;
}
// A touch may move the view to a building, whose orders appear on arrival, or lead to another view behind a fade.
bool Seeing::IsMoving() {
    const engine::Vec3 place = GameCameraController::CamGroundPosition(), from = std::exchange(m_now.place, place);
    const bool isFollowing = !GameCameraController::TroopObjID.IsEmpty();  // follows a march: nothing to wait for
    return m_turn.isAwaited && m_seen.isMainScreen && !isFollowing && frame().realTime < m_turn.at + kDespair &&
           (std::hypot(place.x - from.x, place.z - from.z) > 0.01f || SceneChangeManager::IsChangeScreenDisplayOpen());
}
void Seeing::Follow() {
    const double now = frame().realTime;
    const std::string words = WordsOf(m_seen), shape = WithoutNumbers(words);
    const bool isOpening = IsOpening(), isMoving = IsMoving();
    m_now.isWaiting = m_seen.isBlocked || (m_seen.isPlaying && !isOpening) || m_seen.parts.empty() || IsLeavingPlace();
    // In a window, rewards first fly to their counters. There is no need to wait for them if the text has changed
    // already, as in a list that has moved on.
    const bool isFlying = m_turn.isAwaited && !m_seen.isMainScreen && now < m_turn.at + kMoving &&
                          shape == m_shown.shape && IsRewardFlying();
    if (std::exchange(m_now.shape, shape) != shape || m_now.isWaiting || isMoving || isFlying || m_seen.isTyping)
        m_now.changedAt = now;
    m_now.isSettled = now >= m_now.changedAt + kSettling;
    if (const std::string numbers = WithoutClocks(words); std::exchange(m_now.numbers, numbers) != numbers)
        m_now.numbersChangedAt = now;
    if (const std::string front = FrontOf(m_seen); std::exchange(m_now.front, front) != front) {
        m_now.frontChangedAt = now;
        if (!m_turn.isAwaited && FrontWindow(m_seen) < m_choices.Window()) m_now.goneAt = now;  // closed by itself
    }
}
// Prints an unfinished screen if the player wants to see it now, or at least tells what he waits for.
bool Seeing::ShowEarly() {
    constexpr double kFade = 0.7;  // seconds
    const double now = frame().realTime;
    const bool isThere = !m_seen.parts.empty() && !m_seen.isBlocked && !IsLeavingPlace();
    const bool isPlaying = m_seen.isPlaying && !m_seen.isBlocked;
    const bool isLooking = std::exchange(m_isLooking, false);
    if (isLooking && isThere && m_seen.isFilling) {  // hardly more than a title yet
        m_hearing.TellToWait(m_seen);
    } else if (isLooking && isThere && (isPlaying || m_seen.isTyping)) {
        ShowAll();
        return true;
    }
    // A window that opens by itself may take seconds to fill, so its title comes first.
    const int window = FrontWindow(m_seen);
    if (HasCome() && isThere && m_seen.isFilling && now > m_now.frontChangedAt + kSettling &&
        std::exchange(m_shown.titleOf, window) != window && !m_seen.parts.front().title.empty())
        m_hearing.Tell(m_seen.parts.front().title);
    const bool isEnding = StageManager::IsCurrentStage(StageType::StageBattle);  // its result comes by itself
    if (m_now.isWaiting && !isEnding && (m_turn.isAwaited || !isPlaying) &&
        (isLooking || now > m_turn.at + (isPlaying ? kFade : 2 * kReaction)))
        m_hearing.TellToWait(m_seen);
    return false;
}
void Seeing::Show() {
    Follow();
    const double now = frame().realTime;
    constexpr double kSending = 0.5;  // seconds: later requests may be pings
    if (now < m_turn.at + kSending) m_turn.asked.last = NetGame::Instance().Requests().Last();
    if (ShowEarly()) return;
    const bool isRestless = !m_now.isWaiting && !m_seen.isTyping && now > m_turn.at + kMoving;
    if (IsFingerDown()) return;  // a long touch may still bring something
    if (!m_turn.sought.empty() || (!m_now.isSettled && !(m_turn.isAwaited && isRestless))) return;
    // The next step of a tutorial may look like the one before it.
    const bool hasGoneOn = m_turn.isAwaited && m_now.frontChangedAt > m_turn.at;
    // After a purchase, the goods may appear a moment after the price has gone.
    const bool isAnswering = !m_seen.isMainScreen && (m_turn.isLate || now < m_turn.at + 2 * kReaction);
    const bool isElsewhere = m_now.front != m_shown.front;
    if (hasGoneOn || (m_now.shape != m_shown.shape && (m_turn.isAwaited || isAnswering || isElsewhere))) {
        // If the player has just read the rest, the lines that have changed are enough.
        if (m_turn.isAwaited || isElsewhere || Draw().size() != m_shown.lines.size()) return ShowAll();
        ShowChangedNumbers();
        m_shown.shape = m_now.shape;
    }
    if (m_now.isSettled && !Util::IsBlockedInput() && std::exchange(m_shown.isEarly, false)) {
        if (m_now.shape != m_shown.shape) return ShowAll();
        ShowChangedNumbers();  // such as those of the next level
    }
    if (m_shown.isInFlight && !IsRewardFlying()) {
        m_shown.isInFlight = false;
        ShowChangedNumbers();  // the rewards are counted now
    }
    if (m_turn.isAwaited && !m_turn.wanted) Answer();
}
void Seeing::Answer() {
    const double now = frame().realTime;
    // The result of the touch appears behind the fade.
    if (SceneChangeManager::IsFadeScreenOpen() && now < m_turn.at + kMoving) return;
    const bool isAsking = NetGame::Instance().Requests().Last() >= m_turn.asked.first;
    const bool isToldAnew = EndOfToast() > m_turn.toastEnd || GUI_ToolTip::IsOpen();  // each touch closes the last tip
    const bool isSaidAgain = isToldAnew && !m_hearing.Notices().empty();
    const bool hasReason = m_turn.whyNothing != WhyNothing({});
    const bool isSure = !isAsking && (isSaidAgain || (hasReason && !m_seen.isMainScreen));
    if (now < m_turn.at + kReaction) {
        // In a window, a touch changes some numbers at once, and the server's answer may change more.
        const bool isChanged = !m_seen.isMainScreen && m_now.numbersChangedAt > m_turn.at;
        if (isChanged && now >= m_now.numbersChangedAt + kSettling) {
            m_now.numbersChangedAt = 0;
            m_turn.hasHeard |= ShowChangedNumbers();
        }
        if (!isSure || isChanged || now < m_turn.at + kSettling) return;
    }
    const bool hasChanged = ShowChangedNumbers();
    if (!m_turn.hasHeard && isSaidAgain) m_hearing.Tell(m_hearing.Notices().back());
    const bool isAnswered = hasChanged || m_turn.hasHeard || m_hearing.HasRefusal();
    const engine::Vec3 way = GameCameraController::GetTargetPos() - GameCameraController::CamGroundPosition();
    const bool knowsWhy = hasReason && !isAsking && std::hypot(way.x, way.z) < 0.1f;  // a slow server may still answer
    // Many windows miss a touch while they come in, so it is repeated, as a player would do, but never if it may pay
    // for something or answer the phone. A request to the server may mean that the touch was heard, but not when
    // leaving: then the request is about something else.
    constexpr double kComingIn = 1;  // seconds
    const auto again = std::exchange(m_turn.again, {});
    const bool isMissed = again && !isAnswered && !knowsWhy && (!isAsking || Leaves(*again)) &&
                          m_turn.at < m_now.frontChangedAt + kComingIn;
    if (isMissed && FrontWindow(m_seen) >= 0 && !PriceOf(*again)) again->touch();
    if (!isAnswered && !knowsWhy && now < m_turn.at + kDespair) return;
    if (!isAnswered && ToastMessage::Exists() && now < m_turn.at + kMoving) return;  // its tip waits behind another
    m_turn.isAwaited = false;
    m_shown.window = std::max(m_shown.window, FrontWindow(m_seen));
    if (isAnswered) return;
    const std::string why = WhyNothingCame();
    if (why != m_turn.whyNothing) return m_hearing.Print("", {why});
    if (!hasReason && !m_hearing.Notices().empty())
        return m_hearing.Tell(m_hearing.Notices().back());  // the same tip as before is the answer
    m_hearing.Print("", {m_turn.isSoon && !hasReason ? Said("Not so soon after the last time.") : m_turn.whyNothing});
}
std::string Seeing::WhyNothingCame() {
    m_turn.isLate = m_hearing.IsServerSilent();
    if (m_turn.isLate) return Said("The server hasn't answered yet.");
    const bool isLost = m_turn.asked.Any() && m_hearing.HasLoggedIn();
    return isLost ? Said("The connection was lost for a moment: look whether it has been done.") : m_turn.whyNothing;
}
Lines Seeing::Draw() {
    m_shown.subject = SubjectOf(m_seen);
    return LinesOf(m_seen, m_choices);
}
void Seeing::ShowAll() {
    if (m_shown.lines.empty())
        m_hearing.Print("", {Said("Type the number of what you want to touch. \"help\" tells more.")});
    // In the base and on the map, the player has read the rest already.
    const std::string place = MainScreen(m_seen);
    const bool goesOn = std::exchange(m_shown.place, place) == place && !place.empty() && !m_shown.shape.empty();
    if (!std::exchange(m_turn.isNumbered, true)) m_choices.Renumber(m_seen);
    const Lines before = std::exchange(m_shown.lines, Draw());
    m_choices.Keep(m_seen);
    m_print("");
    for (const std::string& line : goesOn ? NewIn(m_shown.lines, before) : m_shown.lines) m_print(line);
    if (goesOn && !std::exchange(m_isToldOfRest, true))
        m_hearing.Print("", {Said("An empty line shows all the rest again.")});
    // The touch has changed nothing, and the reason is known.
    if (m_turn.isAwaited && !m_turn.hasHeard &&
        std::ranges::equal(before, m_shown.lines, {}, WithoutClocks, WithoutClocks)) {
        if (const std::string why = WhyNothingCame(); why != WhyNothing({})) m_hearing.Print("", {why});
    }
    m_shown.shape = m_now.shape;
    m_shown.front = FrontOf(m_seen);
    // This may be the result of an earlier touch, which the last one followed at once. Then the last one still waits
    // for its own.
    const std::string unread = std::exchange(m_unread, {});
    m_turn.isAwaited = m_turn.isAwaited && !unread.empty() && unread == m_shown.front + WithoutClocks(WordsOf(m_seen));
    m_turn.isToldToWait = false;
    m_shown.window = std::max(m_shown.window, FrontWindow(m_seen));
    m_shown.isEarly = (Util::IsBlockedInput() || m_seen.isTyping) && !m_seen.isMainScreen;
    m_shown.isInFlight = IsRewardFlying() && !m_seen.isMainScreen;
}
bool Seeing::ShowChangedNumbers() {
    const Lines before = std::exchange(m_shown.lines, Draw()), changed = ChangedIn(m_shown.lines, before);
    for (const std::string& line : changed) m_print(line);
    return !changed.empty();
}

}  // namespace game
