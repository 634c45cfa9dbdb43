#include "terminal/Terminal.h"

#include <algorithm>
#include <cmath>

#include "app/StageManager.h"
#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/InputBlock.h"
#include "core/SceneChangeManager.h"
#include "core/text/CodePoints.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "debug/Example.h"
#include "engine/Frame.h"
#include "engine/Touch.h"
#include "engine/Widgets.h"
#include "events/ClientEvents.h"
#include "model/chat/ChatUIHelper.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "terminal/Moment.h"
#include "terminal/Names.h"
#include "terminal/Prices.h"
#include "terminal/Reasons.h"
#include "terminal/words/KnownWords.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "terminal/words/WordFiles.h"
#include "ui/debug/DebugTools.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/GUI_ToolTip.h"
#include "ui/video/GUI_VideoBack.h"
#include "world/camera/GameCameraController.h"

namespace game {

static std::string s_refusal;  // what the server has just refused: many windows say nothing of it
static void HearAnswer(ePACKET_ID answer, const void*, const IPACKET_ERROR* error) {
    const bool isGood = answer == ePACKET_ID::GS_USER_FIND_NAME_ACK;  // for who looks for a name that is free
    if (error && !isGood) s_refusal = NetErrorHelper::GetErrorMsg(static_cast<proto::Error>(error->code));
}

Terminal::Terminal(Printer print) : m_print(std::move(print)), m_changes(m_print) {
    for (const std::string& fault : WordFiles::Instance().Faults()) m_print(fault);
}

bool Terminal::IsResting() const {
    const bool isWaiting = m_isAwaited || m_wanted || !m_sought.empty() || !m_refusal.empty();
    return m_isAtHome && IsInPlace() && !m_seen.isPlaying && !m_seen.isTyping && !isWaiting;
}
// Reading takes much more time than all else that a client does at home. Who only waits there hears of everything soon
// enough when it happens twice a second.
bool Terminal::IsReadingDue() const {
    constexpr double kRest = 0.5;  // seconds: what shows for one isn't missed
    return !IsResting() || frame().realTime >= m_readAt + kRest;
}
void Terminal::Read() {
    m_readAt = frame().realTime;
    m_isOutdated = false;
    EndTyping();
    m_seen = LookAround();
    if (AsksToPay(m_seen) && !m_price.empty()) m_seen.parts.front().texts.push_back(m_price);
}
void Terminal::Update() {
    NetGame::Instance().AddPostPacketReceiver(HearAnswer, NetGame::ePacketReceiverPriority::UILevel);
    TakeRefusal();
    m_isOutdated = !IsReadingDue();
    if (!m_isOutdated || m_changes.areTold || m_changes.arePlayingTold) m_changes.Update();
    if (!m_isOutdated) CatchUp();
}
void Terminal::CatchUp() {
    Read();
    SeekWords();
    TryTouch();
    if (std::exchange(m_isLeaving, false)) Back({});
    TellNotices();
    TellNews();
    m_isAtHome = IsInPlace();
    ShowScreen();
    TellRefusal();
    CheckStuck();
}

// What he hears

void Terminal::Print(std::string_view about, const std::vector<std::string>& words) {
    Lines lines;
    Put(lines, about, words);
    for (const std::string& line : lines) m_print(line);
}
void Terminal::Tell(const std::string& news) {
    Print("*", {news});
    m_hasHeard = true;
}
void Terminal::TellNotices() {
    for (const std::string& notice : m_seen.news) {
        if (std::ranges::find(m_notices, notice) != m_notices.end()) continue;
        Tell(notice);
        m_notices.push_back(notice);
        m_shown.isEarly |= !m_isAwaited && !m_seen.isMainScreen;  // its window may say so, too: what he learns is ready
    }
    if (!m_seen.isBlocked) m_notices = m_seen.news;  // else what waits for an answer may hide some
    for (const std::string& poster : m_seen.posters) {
        if (m_posters.insert(poster).second) Print("*", {poster});  // no answer to a touch
    }
}
void Terminal::TellNews() {
    const Listener player{m_notices, FrontWindow(m_seen), m_isAtHome, m_whyClosed,
                          [this](const std::string& news) { Tell(news); }};
    for (const auto& news : m_news) news->Update(player);
}
void Terminal::TellToWait() {
    if (std::exchange(m_isToldToWait, true)) return;
    const bool isLoading = !m_seen.isPlaying && (m_seen.parts.empty() || IsLeavingPlace());
    Print("*", {Said(m_seen.isBlocked && !GameFlow::IsInFilm() ? "One moment: the server is asked ..."
                     : isLoading                               ? "One moment: the next place is loaded ..."
                                                               : "One moment: this plays to its end ...")});
}
void Terminal::TakeRefusal() {
    if (s_refusal.empty()) return;
    m_refusal = std::exchange(s_refusal, {});
    m_refusedAt = frame().realTime;
    m_hasHeard = false;  // what the client says from now on may be about it
}
void Terminal::TellRefusal() {
    constexpr double kReaction = 0.5;  // seconds
    if (m_refusal.empty() || frame().realTime < m_refusedAt + kReaction) return;
    const std::string refusal = std::exchange(m_refusal, {});
    if (!m_hasHeard && m_isAtHome) Tell(Said("The server refuses this:") + " " + OneLine(refusal));
}

// Where he is

void Terminal::CheckStuck() {
    constexpr double kPatience = 30;                                     // seconds
    const bool hasJustTyped = frame().realTime < m_typedAt + kPatience;  // nothing is asked until that is answered
    if (m_isAtHome || IsAsking() || hasJustTyped || SecondsWithoutChange() < kPatience) return m_stuck.clear();
    if (m_stuck.empty()) Print("stuck", {m_stuck = WhyStuck()});
}
bool Terminal::HasChoices() const {
    const bool isAway = !Field::FieldTaskContainer().GetMyData().empty();  // his troops, and he waits for them
    // What only changes beside him, such as new reports, is shown when he looks again.
    const bool isShown = m_now.shape == m_shown.shape || (m_now.isSettled && m_now.front == m_shown.front);
    return !isAway && !m_isAwaited && !m_choices.IsEmpty() && isShown;
}
bool Terminal::IsAsking() const {
    const GUIScene* const scene = GUIScene::Instance();
    // Films and battles go on by themselves: their buttons may be left alone.
    const bool goesOn = (scene && scene->IsDisplayOpened<GUI_VideoBack>()) || IsFighting();
    return HasChoices() && !m_seen.isMainScreen && !goesOn;
}

// The screen

constexpr double kSettling = 0.4, kReaction = 1.3;  // seconds; some hints come after one
constexpr double kDespair = 3;                      // the view may have to go somewhere first, or something unlocks
constexpr double kPatience = 5;

static bool Leaves(const Thing& thing) {
    return thing.name == Said("Close") || thing.name == Said("Back");
}
bool Terminal::HasCome() const {
    return !m_isAwaited && FrontWindow(m_seen) > m_shown.window;  // later ones have higher numbers
}
// A window that a touch has opened can be read while it still moves into its place; a touch waits until it has.
bool Terminal::IsOpening() {
    const bool isNewToHim = m_isAwaited || HasCome();
    if (!isNewToHim || !m_seen.isPlaying) m_now.playingWindow = FrontWindow(m_seen);
    return isNewToHim && FrontWindow(m_seen) != m_now.playingWindow;
}
// A touch may lead the view to a building, whose orders come once it is there, or behind a fade to another one.
bool Terminal::IsMoving() {
    const engine::Vec3 place = GameCameraController::CamGroundPosition(), from = std::exchange(m_now.place, place);
    const bool isFollowing = !GameCameraController::TroopObjID.IsEmpty();  // a march, and nothing comes of that
    return m_isAwaited && m_seen.isMainScreen && !isFollowing && frame().realTime < m_typedAt + kDespair &&
           (std::hypot(place.x - from.x, place.z - from.z) > 0.01f || SceneChangeManager::IsChangeScreenDisplayOpen());
}
void Terminal::Follow() {
    const double now = frame().realTime;
    const std::string words = WordsOf(m_seen), shape = WithoutNumbers(words);
    const bool isOpening = IsOpening(), isMoving = IsMoving();
    m_now.isWaiting = m_seen.isBlocked || (m_seen.isPlaying && !isOpening) || m_seen.parts.empty() || IsLeavingPlace();
    // What he has won in a window flies to its counter there. A list that has moved on doesn't wait for that: he would
    // go on by its old numbers.
    const bool isFlying = m_isAwaited && !m_seen.isMainScreen && now < m_typedAt + kPatience &&
                          shape == m_shown.shape && IsRewardFlying();
    if (std::exchange(m_now.shape, shape) != shape || m_now.isWaiting || isMoving || isFlying || m_seen.isTyping)
        m_now.changedAt = now;
    m_now.isSettled = now >= m_now.changedAt + kSettling;
    if (const std::string numbers = WithoutClocks(words); std::exchange(m_now.numbers, numbers) != numbers)
        m_now.numbersChangedAt = now;
    if (const std::string front = FrontOf(m_seen); std::exchange(m_now.front, front) != front) {
        m_now.frontChangedAt = now;
        if (!m_isAwaited && FrontWindow(m_seen) < m_choices.Window()) m_now.goneAt = now;  // by itself
    }
}
// What he wants to see though it isn't complete, or at least what he waits for.
bool Terminal::ShowEarly() {
    constexpr double kFade = 0.7;  // seconds
    const double now = frame().realTime;
    const bool isThere = !m_seen.parts.empty() && !m_seen.isBlocked && !IsLeavingPlace();
    const bool isPlaying = m_seen.isPlaying && !m_seen.isBlocked;
    const bool isLooking = std::exchange(m_isLooking, false);
    if (isLooking && isThere && m_seen.isFilling) {  // there is hardly more than its title yet
        TellToWait();
    } else if (isLooking && isThere && (isPlaying || m_seen.isTyping)) {
        ShowAll();
        return true;
    }
    // One that comes by itself may take seconds to fill.
    const int window = FrontWindow(m_seen);
    if (HasCome() && isThere && m_seen.isFilling && now > m_now.frontChangedAt + kSettling &&
        std::exchange(m_shown.titleOf, window) != window && !m_seen.parts.front().title.empty())
        Tell(m_seen.parts.front().title);
    const bool isEnding = StageManager::IsCurrentStage(StageType::StageBattle);  // its result comes by itself
    if (m_now.isWaiting && !isEnding && (m_isAwaited || !isPlaying) &&
        (isLooking || now > m_typedAt + (isPlaying ? kFade : 2 * kReaction)))
        TellToWait();
    return false;
}
void Terminal::ShowScreen() {
    Follow();
    if (ShowEarly()) return;
    const double now = frame().realTime;
    const bool isRestless = !m_now.isWaiting && !m_seen.isTyping && now > m_typedAt + kPatience;
    if (!m_sought.empty() || (!m_now.isSettled && !(m_isAwaited && isRestless))) return;
    // The next step of a tutorial may look like the one before it.
    const bool hasGoneOn = m_isAwaited && m_now.frontChangedAt > m_typedAt;
    // What he has paid for may stand there a moment after the price is gone.
    const bool isAnswering = !m_seen.isMainScreen && now < m_typedAt + 2 * kReaction;
    const bool isElsewhere = m_now.front != m_shown.front;
    if (hasGoneOn || (m_now.shape != m_shown.shape && (m_isAwaited || isAnswering || isElsewhere))) {
        // Where he has just been shown the rest, what has changed is enough.
        if (m_isAwaited || isElsewhere || Draw().size() != m_shown.lines.size()) return ShowAll();
        ShowChangedNumbers();
        m_shown.shape = m_now.shape;
    }
    if (m_now.isSettled && !Util::IsBlockedInput() && std::exchange(m_shown.isEarly, false)) {
        if (m_now.shape != m_shown.shape) return ShowAll();
        ShowChangedNumbers();  // of the next level, say
    }
    if (m_shown.isInFlight && !IsRewardFlying()) {
        m_shown.isInFlight = false;
        ShowChangedNumbers();  // what he has won is counted now
    }
    if (m_isAwaited && !m_wanted) Answer();
}
void Terminal::Answer() {
    const double now = frame().realTime;
    // What he has touched comes behind it.
    if (SceneChangeManager::IsFadeScreenOpen() && now < m_typedAt + kPatience) return;
    const bool isAsking = NetGame::Instance().LastSentGameTime() != m_sentBefore;
    const bool isToldAnew = EndOfToast() > m_toastEnd || GUI_ToolTip::IsOpen();  // each touch closes the last tip
    const bool isSaidAgain = isToldAnew && !m_notices.empty();
    const bool hasReason = m_whyNothing != WhyNothing({});
    const bool isSure = !isAsking && (isSaidAgain || (hasReason && !m_seen.isMainScreen));
    if (now < m_typedAt + kReaction) {
        // A touch in a window changes numbers there at once, and an answer may change more of them.
        const bool isChanged = !m_seen.isMainScreen && m_now.numbersChangedAt > m_typedAt;
        if (isChanged && now >= m_now.numbersChangedAt + kSettling) {
            m_now.numbersChangedAt = 0;
            m_hasHeard |= ShowChangedNumbers();
        }
        if (!isSure || isChanged || now < m_typedAt + kSettling) return;
    }
    const bool hasChanged = ShowChangedNumbers();
    if (!m_hasHeard && isSaidAgain) Tell(m_notices.back());
    const bool isAnswered = hasChanged || m_hasHeard || !m_refusal.empty();
    const engine::Vec3 way = GameCameraController::GetTargetPos() - GameCameraController::CamGroundPosition();
    const bool knowsWhy = hasReason && std::hypot(way.x, way.z) < 0.1f;
    // Many windows overlook a touch while they still move; a player would touch again.
    // What is asked meanwhile has nothing to do with his leaving.
    if (const auto again = std::exchange(m_again, {});
        again && !isAnswered && !knowsWhy && (!isAsking || Leaves(*again)))
        again->touch();
    if (!isAnswered && !knowsWhy && now < m_typedAt + kDespair) return;
    if (!isAnswered && ToastMessage::Exists() && now < m_typedAt + kPatience) return;  // it waits behind another
    m_isAwaited = false;
    m_shown.window = std::max(m_shown.window, FrontWindow(m_seen));
    if (isAnswered) return;
    if (!hasReason && !m_notices.empty()) return Tell(m_notices.back());  // by the same tip as before
    Print("", {m_isWantedAgain && !hasReason ? Said("Not so soon after the last time.") : m_whyNothing});
}
Lines Terminal::Draw() {
    m_shown.subject = SubjectOf(m_seen);
    return LinesOf(m_seen, m_choices);
}
void Terminal::ShowAll() {
    if (m_shown.lines.empty()) Print("", {Said("Type the number of what you want to touch. \"help\" tells more.")});
    // In his base and on the map he has read the rest.
    const std::string place = MainScreen(m_seen);
    const bool goesOn = std::exchange(m_shown.place, place) == place && !place.empty() && !m_shown.shape.empty();
    if (std::exchange(m_isRenumbered, false)) m_choices.Renumber(m_seen);
    const Lines before = std::exchange(m_shown.lines, Draw());
    m_choices.Keep(m_seen);
    m_print("");
    for (const std::string& line : goesOn ? NewIn(m_shown.lines, before) : m_shown.lines) m_print(line);
    if (goesOn && !std::exchange(m_isToldOfRest, true)) Print("", {Said("An empty line shows all the rest again.")});
    // It was asked for in vain.
    if (m_isAwaited && !m_hasHeard && before == m_shown.lines && m_whyNothing != WhyNothing({}))
        Print("", {m_whyNothing});
    m_shown.shape = m_now.shape;
    m_shown.front = FrontOf(m_seen);
    // What came of an earlier touch is no answer to one that has followed at once.
    const std::string unread = std::exchange(m_unread, {});
    m_isAwaited = m_isAwaited && !unread.empty() && unread == m_shown.front + WithoutClocks(WordsOf(m_seen));
    m_isToldToWait = false;
    m_shown.window = std::max(m_shown.window, FrontWindow(m_seen));
    m_shown.isEarly = (Util::IsBlockedInput() || m_seen.isTyping) && !m_seen.isMainScreen;
    m_shown.isInFlight = IsRewardFlying() && !m_seen.isMainScreen;
}
bool Terminal::ShowChangedNumbers() {
    const Lines before = std::exchange(m_shown.lines, Draw()), changed = ChangedIn(m_shown.lines, before);
    for (const std::string& line : changed) m_print(line);
    return !changed.empty();
}

// What he types

const Terminal::Command Terminal::kCommands[] = {
    {"help", "", "this list", &Terminal::Help},
    {"look", "", "what is in front of you once more; an empty line does the same", &Terminal::Look},
    {"back", "", "the phone's own button: it closes most windows; where none is open it asks whether to leave the game",
     &Terminal::Back},
    {"buy", "NUMBER", "something from the shop; without a number it tells what there is", &Terminal::Buy},
    {"listen", "", "for developers: each effect and sound that begins", &Terminal::Listen},
    {"details", "", "for developers: all that the client goes through", &Terminal::Details},
    {"example", "NAME", "a demonstration for developers", &Terminal::ShowExample},
};
void Terminal::Help(std::string_view) {
    Print("help", {Said("Type the number of what you want to touch, or its words. There is also:")});
    for (const Command& command : kCommands) {
        Print("", {*Format("{0,-12} {1}", Said(command.name) + " " + Said(command.arguments), Said(command.help))});
    }
    Print("", {Said("/DebugOn     opens the developers' menu, /DebugOff closes it")});
    Print("", {Said("Ctrl-C       ends the game, Ctrl-Z lets it wait until you type fg")});
    m_hasHeard = true;
}
void Terminal::Look(std::string_view) {
    m_isLooking = true;
    ShowAgain();
}
void Terminal::Back(std::string_view) {
    if (const Thing* const way = WayBack(m_seen)) {
        m_touched.words = Said("back");
        return Touch(Thing(*way));
    }
    // He may mean a window that has just closed by itself, or after an order. One that he has just touched may be
    // coming.
    constexpr double kComing = 1.5, kReading = 5;  // seconds
    const double now = frame().realTime;
    const bool isComing = m_now.frontChangedAt <= m_touched.at && now < m_touched.at + kComing;
    const bool isAnythingOpen = std::ranges::any_of(m_seen.parts, &SeenPart::window);
    m_isLeaving = isComing && !isAnythingOpen;
    if (m_isLeaving) return;
    // Between two places the key would ask whether to leave the game.
    if (m_seen.parts.empty() && RuntimeData::NetDataStateInfo.GameStarted && !IsFighting())
        return Tell(Said("One moment: the next place is loaded ..."));
    const auto goneAt = std::exchange(m_now.goneAt, {});
    if (m_isAtHome && !isAnythingOpen && goneAt && now < *goneAt + kReading)
        return Tell(Said("That window has closed meanwhile."));
    if (m_isAtHome && !isAnythingOpen && !std::exchange(m_isToldOfLeaving, true)) {
        const bool isOnMap = m_seen.isMainScreen && StageManager::IsCurrentStage(StageType::StageField);
        return Tell(Said(
            isOnMap ? "You are on the field map. \"Back home\" leads to your base; \"back\" once more asks whether to "
                      "leave the game."
                    : "Nothing is open. \"back\" once more asks whether to leave the game."));
    }
    m_whyNothing = Said("\"back\" doesn't work here: touch one of these things.");
    if (IsFighting()) Tell(Said("The fight goes on. \"Pause\" stops it, and leads out of it."));
    GoBack();
}
void Terminal::Details(std::string_view) {
    m_changes.areTold = !m_changes.areTold;
    Tell(Said(m_changes.areTold ? "You are told all that the client goes through." : "No more details."));
}
void Terminal::Listen(std::string_view) {
    m_changes.arePlayingTold = !m_changes.arePlayingTold;
    Tell(Said(m_changes.arePlayingTold ? "You hear each effect and sound." : "You hear nothing more."));
}
void Terminal::ShowExample(std::string_view words) {
    Example::Run(words, m_print);
    m_hasHeard = true;
}
void Terminal::Buy(std::string_view wanted) {
    const std::vector<ShopOffer> products = m_isAtHome ? OffersOfShop() : std::vector<ShopOffer>();
    const int number = ParseNumber<int>(wanted).value_or(0);
    if (const auto sold = std::ranges::find(products, number, &ShopOffer::number); sold != products.end()) {
        m_price = Said("for") + " " + sold->price;
        if (MessageBox::Exists()) return Tell(Said("First answer what this window asks."));  // it lies above all
        if (!Util::OfferCoupons(number)) Util::ShowPackagePurchaseCheckBox(number);
        return;
    }
    if (products.empty()) return Tell(Said("The shop is closed. It opens once you are at home."));
    std::vector<std::string> goods;
    for (const auto& [kind, title, price] : products)
        goods.push_back(*Format(Said("{0} {1} for {2},"), kind, title, price));
    goods.back().back() = '.';
    Print("shop", goods);
    m_hasHeard = true;
}

bool Terminal::Offers(std::string_view thing) const {
    return !m_isAwaited && !HasCome() && m_choices.Find(thing, m_seen);
}
// As with the keyboard of a phone. False: he has touched no field, and no slider.
bool Terminal::Write(std::string_view typed) {
    const std::optional<Thing> slider = std::exchange(m_slider, std::nullopt);
    const Ref<SceneObject> touched = UiCamera::selectedObject;
    if (engine::Input* const input = touched ? touched->get<engine::Input>() : nullptr) {
        const std::string before = input->value;
        input->value = std::string(typed);
        input->submit();
        input->setSelected(false);
        TellWritten(typed, before, *input->value, &input->object());
        return true;
    }
    const auto before = slider ? slider->slide(std::nullopt) : std::nullopt;
    if (!before) return false;
    const auto now = slider->slide(ParseNumber<std::int64_t>(typed));
    TellWritten(typed, std::to_string(*before), std::to_string(*now), slider->object);
    return true;
}
void Terminal::TellWritten(std::string_view typed, std::string_view before, std::string_view now,
                           const SceneObject* field) {
    if (typed.empty() && before.empty()) return Tell(Said("You have written nothing."));
    const std::string other = WhatWasWritten(typed, before, now);
    if (!other.empty()) return Tell(other);
    const auto isIt = [&](const Thing* thing) { return thing->object == field; };  // a window may have come above it
    if (std::ranges::none_of(ThingsIn(m_seen), isIt))
        Tell(*Format(Said("\"{0}\" is written in the window below this one."), OneLine(now)));
}
// Null: he types no command. "Close" is one where only "Back" stands.
const Terminal::Command* Terminal::FindCommand(std::string_view typed, bool isOffered) const {
    const std::string_view word = typed.substr(0, typed.find(' ')), rest = Trim(typed.substr(word.size()));
    const auto is = [](std::string_view text, std::string_view english) {
        return ToLowerCase(text) == ToLowerCase(english) || ToLowerCase(text) == ToLowerCase(Said(english));
    };
    const bool leaves = !isOffered && FrontWindow(m_seen) > 0 && (is(typed, "Close") || is(typed, "Leave"));
    const auto* const command = std::ranges::find_if(kCommands, [&](const Command& each) {
        if (leaves) return each.name == "back";
        // "Buy for 100 gems" is a button, also when it has just gone.
        const bool isWhole =
            rest.empty() || each.arguments == "NAME" || (each.arguments == "NUMBER" && ParseNumber<std::int64_t>(rest));
        return isWhole && is(word, each.name);
    });
    return command == std::end(kCommands) ? nullptr : command;
}
void Terminal::Await() {
    m_isAwaited = m_isRenumbered = true;
    m_hasHeard = m_isToldToWait = m_isWantedAgain = m_isLeaving = false;
    m_whyNothing = WhyNothing({});
    m_typedAt = frame().realTime;
    m_sentBefore = NetGame::Instance().LastSentGameTime();
    m_toastEnd = EndOfToast();
    m_wanted.reset();
    m_again.reset();
    m_sought.clear();
}
void Terminal::Press(std::string_view typed) {
    typed = Trim(typed);
    if (m_isOutdated) CatchUp();  // a window may have closed since then
    const std::string& before = m_wanted ? m_touched.words : m_sought;
    if (!before.empty() && before != typed)
        Tell(*Format(Said("Nothing came of \"{0}\": you typed the next line too soon."), before));
    const bool hasCome = HasCome();
    // What he has won may have brought a window that he hasn't read yet.
    const bool isUnread = FrontWindow(m_seen) > m_shown.window &&
                          std::ranges::count(m_seen.parts.front().things, "showAll", &Thing::ownName) == 0;
    const bool isOvertaken = m_isAwaited && m_hasHeard && isUnread;
    Await();
    if (Write(typed)) return;
    if (typed.empty()) return Look(typed);
    // "More" would be "More food" by now.
    const std::string closed = std::exchange(m_whyClosed, {});
    const bool isNumber = ParseNumber<std::size_t>(typed).has_value();
    const Thing* const meant = closed.empty() ? nullptr
                               : isNumber     ? m_choices.Find(typed, m_seen)
                                              : m_choices.FindRead(typed);
    if (meant && !IsThere(*meant, m_seen)) {
        Tell(closed);
        return Look({});
    }
    if (typed.starts_with('/')) {
        if (!DebugTools::HearChat(typed) &&
            ChatUIHelper::Instance().SendChat(Trim(typed.substr(1)), ChatUIHelper::Emoticons::Allowed))
            Tell(Said("It stands in the chat."));
        return;
    }
    const Thing* const thing = m_choices.Find(typed, m_seen);
    const std::string* const grey = FindGrey(m_seen, typed);
    const Command* const command = FindCommand(typed, thing || grey);
    const bool isTouch =
        thing && IsThing(*thing, typed, command ? command->name : "") && !(grey && IsRatherGrey(*thing, *grey, typed));
    const bool isBack = !isTouch && command && command->name == "back";
    // Who leaves before he is shown what he has drawn never sees it.
    if (IsDrawing() && m_seen.isPlaying && (isTouch || isBack)) return TellToWait();
    if ((hasCome && (isTouch || !command || isBack)) || (isOvertaken && isBack)) {  // he means what was there before
        Tell(Said("You have something else in front of you by now."));
        return Look({});
    }
    if (isTouch) {
        m_touched.words = typed;
        return Touch(*thing);
    }
    if (command) {
        m_isToldOfLeaving &= isBack;
        const std::size_t space = typed.find(' ');
        return (this->*command->run)(space == typed.npos ? "" : Trim(typed.substr(space)));
    }
    if (grey) return Tell(*Format(Said("\"{0}\" can't be touched now."), *grey));
    constexpr double kTwice = 3;  // seconds
    const bool isTypedTwice = typed == m_touched.words && m_typedAt < m_touched.at + kTwice;
    if (isTypedTwice) return ShowAgain();  // he sees what the first touch has brought
    m_sought = typed;
}
// He may mean what lies below a window that closes by itself just then, or what comes with the next place.
void Terminal::SeekWords() {
    constexpr double kWaiting = 0.8, kLonger = 1;  // seconds
    if (m_sought.empty()) return;
    const bool isNumber = ParseNumber<std::size_t>(m_sought).has_value();
    if (const Thing* const thing = isNumber ? nullptr : m_choices.Find(m_sought, m_seen)) {
        m_touched.words = std::exchange(m_sought, {});
        return Touch(*thing);
    }
    const double now = frame().realTime;
    if (now < m_typedAt + kWaiting || (!m_now.isSettled && now < m_typedAt + kPatience)) {
        if (now > m_typedAt + kLonger) TellToWait();
        return;
    }
    if (!isNumber && m_choices.LeafTo(m_sought, m_seen)) return;
    TellMissing(std::exchange(m_sought, {}));
}
static constexpr std::string_view kGone = "You can't reach it: it is gone, or something lies above it.";
void Terminal::TellMissing(const std::string& words) {
    const int window = FrontWindow(m_seen);
    const bool isRead = !m_seen.parts.empty() && !m_seen.isMainScreen && window <= m_shown.window;
    if (isRead) {
        const std::vector<Thing>& things = m_seen.parts.front().things;
        if (const auto field = std::ranges::find_if(things, &Thing::isUnwritten); field != things.end())
            return Tell(
                *Format(Said("There is no such thing here. If it is your text, touch \"{0}\" first."), field->name));
    }
    if (ParseNumber<std::size_t>(words)) return Tell(*Format(Said("Nothing has the number {0} here."), words));
    const Thing* const gone = m_choices.FindRead(words);
    if (gone && FindScreen(m_seen)) {  // it is hidden until the screen is touched
        m_touched.words = words;
        return Touch(Thing(*gone));
    }
    const std::string question = gone ? "" : m_choices.Ask(words);
    if (!question.empty()) return Tell(question);
    const auto [left, where] = m_choices.FindLeft(words, window);
    const bool isOfPhone = where < 0;  // which has asked, and has its answer
    if (left && where != window && !isOfPhone) return TellToLeave(*left);
    if (left || gone) return Tell(Said(kGone));
    Tell(Said("There is no such thing here. \"help\" tells what you can type."));
}

// What he touches

// Once a thing is used up, the same button is about the next one. Who touches it again, and nothing else before, meant
// the first, also when he could have read by then what came in its place.
bool Terminal::IsAnotherNow(const Thing& thing) const {
    return thing.ownName == m_touched.name && (SubjectOf(m_seen) != m_shown.subject || IsUsedUp(m_touched.subject));
}
// The next one of its kind may come with another price while he still reads the old one.
bool Terminal::RefusesPrice(const Thing& thing) {
    const Thing* const read = m_seen.isMainScreen ? nullptr : m_choices.AsRead(thing);  // there nothing is sold
    if (!read) return false;
    std::optional<std::int64_t> price;
    for (const Thing* const now : ThingsIn(m_seen)) {
        if (IsSame(*now, thing)) price = PriceOf(*now);
    }
    // Who touches it twice can hardly have read a new price.
    constexpr double kTwice = 2;  // seconds
    const bool isAgain = thing.ownName == m_touched.name && frame().realTime < m_touched.at + kTwice && m_touched.price;
    const auto known = isAgain || m_wanted ? m_touched.price : PriceOf(*read);  // or the touch has waited
    if (!known || price <= known) return false;
    m_touched.price.reset();
    Tell(Said("It costs more by now."));
    ShowAgain();
    return true;
}
void Terminal::TellToLeave(const Thing& thing) {
    Tell(*Format(Said("First leave this window: \"{0}\" stood there before it came."), ShortName(thing.name)));
}
void Terminal::Touch(const Thing& thing) {
    m_isToldOfLeaving = false;
    if (RefusesPrice(thing)) return;
    if (std::exchange(m_warning, thing.warning) != thing.warning && !thing.warning.empty())
        return Tell(thing.warning + " " + Said("Touch it once more if you want that."));
    if (!AsksToPay(m_seen) && !m_seen.parts.empty()) m_price = PriceOn(thing, m_seen);
    if (IsAnotherNow(thing)) {
        const bool isUsedUp = IsUsedUp(std::exchange(m_touched.subject, {}));
        Tell(*Format(
            Said(isUsedUp ? "The last of it is used up, and \"{0}\" is about the next thing. Touch it once more if you "
                            "want that."
                          : "\"{0}\" is about something else by now. Touch it once more if you want that."),
            ShortName(thing.name)));
        return ShowAgain();
    }
    constexpr double kSoon = 6;  // seconds, in which the same order may still be on its way
    const double now = frame().realTime;
    m_isWantedAgain = thing.ownName == m_touched.name && thing.object == m_touched.object && now < m_touched.at + kSoon;
    const std::string subject = SubjectOf(m_seen);
    m_touched = {.name = thing.ownName,
                 .words = m_touched.words,
                 .subject = IsUsedUp(subject) ? "" : subject,  // he looked at it before he bought it
                 .object = thing.object,
                 .price = PriceOf(thing),
                 .at = now};
    m_whyNothing = WhyNothingComesOf(thing, m_seen, m_isWantedAgain);
    m_wanted = thing;
    TryTouch();
}
// A second touch would close what the first has opened above the thing.
static bool IsCovered(const Thing& thing, const Seen& seen) {
    return FrontWindow(seen) != 0 && !IsThere(thing, seen);
}
// Many windows hold all touches while they come in, so the finger waits a little.
void Terminal::TryTouch() {
    constexpr double kReaction = 1, kPatience = 8;  // seconds; some play a scene first
    if (!m_wanted) return;
    if (m_isWantedAgain && IsCovered(*m_wanted, LookAround())) {
        m_wanted.reset();
        return ShowAgain();
    }
    const double now = frame().realTime;
    if (m_choices.LiesBelow(*m_wanted, m_seen)) {
        if ((m_seen.isTyping || m_seen.isPlaying) && now < m_typedAt + kPatience) return;  // it may go by itself
        TellToLeave(*m_wanted);
        return m_wanted.reset();
    }
    const bool isHeld = Util::IsBlockedInput() && now < m_typedAt + kPatience;
    const bool isArriving = m_seen.isMainScreen && SceneChangeManager::IsChanging();
    const bool isRenewing = IsRenewing(*m_wanted);  // which is over in a moment
    const bool isEarly =
        IsFingerDown() || ((isArriving || isRenewing || IsUnfolding(*m_wanted)) && now < m_typedAt + kPatience);
    if (!isEarly && now > m_typedAt && RefusesPrice(*m_wanted)) return m_wanted.reset();
    if (HasGivenWay(*m_wanted, m_seen)) {
        Tell(Said(m_wanted->row.empty() ? "Another mission stands there by now." : kGone));
        ShowAgain();
        return m_wanted.reset();
    }
    const TimeSpan sentBefore = NetGame::Instance().LastSentGameTime();
    const bool isTouched = !isEarly && Thing(*m_wanted).touch();
    const bool goesOn = m_seen.isTyping || m_seen.isPlaying;
    const bool isCovered = goesOn && IsThere(*m_wanted, m_seen) && now < m_typedAt + kPatience;
    if (isEarly || (!isTouched && (isHeld || isCovered || WakesScreen()))) {
        if (now > m_typedAt + kReaction && !isRenewing) TellToWait();
        return;
    }
    // What plays may have come to its end.
    const bool leaves = Leaves(*m_wanted) || m_wanted->ownName == "showAll" || m_wanted->ownName == "btnSkip";
    const bool isRead = m_now.shape == m_shown.shape;
    if (isTouched) m_again = m_wanted;
    if (isTouched) m_sentBefore = sentBefore;
    m_hasHeard = false;  // what came while it waited is no answer to it
    m_unread = isTouched && !isRead ? FrontOf(m_seen) + WithoutClocks(WordsOf(m_seen)) : "";
    if (now > m_typedAt && isRead) ShowChangedNumbers();  // it has waited, and they are no answer to it
    const bool unlocks = m_wanted->name.ends_with("| " + Said("touch it to open it"));
    if (isTouched && m_wanted->slide) m_slider = m_wanted;
    m_wanted.reset();
    const bool seesWhereHeIs = m_choices.RenumberedAt() > m_typedAt && isRead;
    m_isAwaited = true;
    m_typedAt = now;
    if (!isTouched && leaves && seesWhereHeIs) return void(m_hasHeard = true);  // that is all he wanted
    if (!isTouched && leaves && isRead) return Tell(Said("That window closes by itself."));
    if (!isTouched && (leaves || goesOn)) return ShowAgain();  // it has begun by itself
    const int front = FrontWindow(m_seen);                     // below 0 the phone asks, and the window is still there
    const bool hasClosed = front >= 0 && front < m_choices.Window();
    if (!isTouched) return Tell(Said(hasClosed ? "That window has closed meanwhile." : kGone));
    if (unlocks) Tell(Said("It is open now."));
    const Ref<SceneObject> touched = UiCamera::selectedObject;
    if (m_slider || (touched && touched->get<Input>())) Tell(Said("Type it now."));
}
// Buttons that hide while nobody touches anything are still there for who reads slowly.
bool Terminal::WakesScreen() {
    constexpr double kComing = 1.5;  // seconds
    const double now = frame().realTime;
    if (now < m_wokenAt + kComing) return true;
    if (m_wokenAt > m_typedAt) return false;
    const Thing* const screen = FindScreen(m_seen);
    if (!screen || m_wanted->ownName == "touch") return false;
    m_wokenAt = now;
    return Thing(*screen).touch();
}

}  // namespace game
