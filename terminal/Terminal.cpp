#include "terminal/Terminal.h"

#include <algorithm>

#include "app/StageManager.h"
#include "core/text/CodePoints.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "debug/Example.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "net/RuntimeData.h"
#include "terminal/Moment.h"
#include "terminal/Names.h"
#include "terminal/Prices.h"
#include "terminal/words/Said.h"
#include "terminal/words/WordFiles.h"
#include "ui/debug/DebugTools.h"
#include "ui/messages/MessageBox.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/system/GUIScene.h"
#include "ui/video/GUI_VideoBack.h"

namespace game {

Terminal::Terminal(Printer print)
    : m_print(std::move(print)),
      m_changes(m_print),
      m_hearing(m_print, m_turn),
      m_seeing(m_print, m_hearing, m_turn),
      m_finger(m_seeing, m_hearing, m_turn) {
    for (const std::string& fault : WordFiles::Instance().Faults()) m_print(fault);
}

bool Terminal::IsResting() const {
    const bool isWaiting = m_turn.isAwaited || m_turn.wanted || !m_turn.sought.empty() || m_hearing.HasRefusal();
    return m_isAtHome && IsInPlace() && !m_seeing.Now().isPlaying && !m_seeing.Now().isTyping && !isWaiting;
}
// Reading the screen takes much more time than all else that the client does at home. For a player who only waits
// there, twice a second is enough.
bool Terminal::IsReadingDue() const {
    constexpr double kRest = 0.5;  // seconds: nothing that shows for one second is missed
    return !IsResting() || frame().realTime >= m_readAt + kRest;
}
void Terminal::Read() {
    m_readAt = frame().realTime;
    m_isOutdated = false;
    m_seeing.Read(m_finger.Price());
}
void Terminal::Update() {
    m_hearing.TakeRefusal();
    m_isOutdated = !IsReadingDue();
    if (!m_isOutdated || m_changes.areTold || m_changes.arePlayingTold) m_changes.Update();
    if (!m_isOutdated) CatchUp();
}
void Terminal::CatchUp() {
    Read();
    SeekWords();
    m_finger.TryAgain();
    if (!m_seeing.Now().isBlocked && std::exchange(m_isLeaving, false)) Back({});
    if (m_hearing.TellNotices(m_seeing.Now())) m_seeing.ExpectMore();
    m_hearing.TellNews(m_seeing.Now(), m_isAtHome);
    m_isAtHome = IsInPlace();
    m_seeing.Show();
    m_hearing.TellRefusal(m_isAtHome);
    m_hearing.TellStuck(IsStuck());
}

// Where the player is

bool Terminal::IsStuck() const {
    constexpr double kStuck = 30;                                     // seconds
    const bool hasJustTyped = frame().realTime < m_turn.at + kStuck;  // IsAsking() is false until his line is answered
    return !m_isAtHome && !IsAsking() && !hasJustTyped && SecondsWithoutChange() >= kStuck;
}
bool Terminal::HasChoices() const {
    const bool isWaiting = m_isAtHome && !Field::FieldTaskContainer().GetMyData().empty();  // for his troops
    return !isWaiting && !m_turn.isAwaited && !m_seeing.Offered().IsEmpty() && m_seeing.IsFrontRead();
}
bool Terminal::IsAsking() const {
    const GUIScene* const scene = GUIScene::Instance();
    // Films and battles go on by themselves: their buttons may be left alone.
    const bool goesOn = (scene && scene->IsDisplayOpened<GUI_VideoBack>()) || IsFighting();
    return HasChoices() && !m_seeing.Now().isMainScreen && !goesOn;
}

// What the player types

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
    m_hearing.Print("help", {Said("Type the number of what you want to touch, or its words. There is also:")});
    for (const Command& command : kCommands) {
        m_hearing.Print(
            "", {*Format("{0,-12} {1}", Said(command.name) + " " + Said(command.arguments), Said(command.help))});
    }
    m_hearing.Print("", {Said("/DebugOn     opens the developers' menu, /DebugOff closes it")});
    m_hearing.Print("", {Said("Ctrl-C       ends the game, Ctrl-Z lets it wait until you type fg")});
    m_turn.hasHeard = true;
}
void Terminal::Look(std::string_view) {
    m_seeing.ShowNow();
}
void Terminal::Back(std::string_view) {
    const Seen& seen = m_seeing.Now();
    if (const Thing* const way = WayBack(seen)) return Touch(*way, Said("back"));
    // The player may mean a window that has just closed by itself or after an order, or one that his last touch is
    // still opening.
    constexpr double kComing = 1.5, kReading = 5;  // seconds
    const double now = frame().realTime;
    const bool isComing = m_seeing.FrontChangedAt() <= m_finger.TouchedAt() && now < m_finger.TouchedAt() + kComing;
    const bool isAnythingOpen = std::ranges::any_of(seen.parts, &SeenPart::window);
    m_isLeaving = isComing && !isAnythingOpen;
    if (m_isLeaving) return;
    // While the next place is loaded, the key would ask whether to leave the game.
    if (seen.parts.empty() && RuntimeData::NetDataStateInfo.GameStarted && !IsFighting())
        return m_hearing.Tell(Said("One moment: the next place is loaded ..."));
    const auto goneAt = m_seeing.TakeGoneAt();
    if (m_isAtHome && !isAnythingOpen && goneAt && now < *goneAt + kReading)
        return m_hearing.Tell(Said("That window has closed meanwhile."));
    if (m_isAtHome && !isAnythingOpen && !std::exchange(m_isToldOfLeaving, true)) {
        const bool isOnMap = seen.isMainScreen && StageManager::IsCurrentStage(StageType::StageField);
        return m_hearing.Tell(Said(
            isOnMap ? "You are on the field map. \"Back home\" leads to your base; \"back\" once more asks whether to "
                      "leave the game."
                    : "Nothing is open. \"back\" once more asks whether to leave the game."));
    }
    m_turn.whyNothing = Said("\"back\" doesn't work here: touch one of these things.");
    if (IsFighting()) m_hearing.Tell(Said("The fight goes on. \"Pause\" stops it, and leads out of it."));
    GoBack();
}
void Terminal::Details(std::string_view) {
    m_changes.areTold = !m_changes.areTold;
    m_hearing.Tell(Said(m_changes.areTold ? "You are told all that the client goes through." : "No more details."));
}
void Terminal::Listen(std::string_view) {
    m_changes.arePlayingTold = !m_changes.arePlayingTold;
    m_hearing.Tell(Said(m_changes.arePlayingTold ? "You hear each effect and sound." : "You hear nothing more."));
}
void Terminal::ShowExample(std::string_view words) {
    Example::Run(words, m_print);
    m_turn.hasHeard = true;
}
void Terminal::Buy(std::string_view wanted) {
    const std::vector<ShopOffer> products = m_isAtHome ? OffersOfShop() : std::vector<ShopOffer>();
    const int number = ParseNumber<int>(wanted).value_or(0);
    if (const auto sold = std::ranges::find(products, number, &ShopOffer::number); sold != products.end()) {
        m_finger.ExpectPrice(Said("for") + " " + sold->price);
        if (MessageBox::Exists())
            return m_hearing.Tell(Said("First answer what this window asks."));  // it lies above everything
        if (!Util::OfferCoupons(number)) Util::ShowPackagePurchaseCheckBox(number);
        return;
    }
    if (products.empty()) return m_hearing.Tell(Said("The shop is closed. It opens once you are at home."));
    std::vector<std::string> goods;
    for (const auto& [kind, title, price] : products)
        goods.push_back(*Format(Said("{0} {1} for {2},"), kind, title, price));
    goods.back().back() = '.';
    m_hearing.Print("shop", goods);
    m_turn.hasHeard = true;
}

bool Terminal::Offers(std::string_view thing) const {
    return !m_turn.isAwaited && !m_seeing.HasCome() && m_seeing.Offered().Find(thing, m_seeing.Now());
}
// Null: the player has typed no command. "Close" and "Leave" mean "back" where no button has that name.
const Terminal::Command* Terminal::FindCommand(std::string_view typed, bool isOffered) const {
    const std::string_view word = typed.substr(0, typed.find(' ')), rest = Trim(typed.substr(word.size()));
    const auto is = [](std::string_view text, std::string_view english) {
        return ToLowerCase(text) == ToLowerCase(english) || ToLowerCase(text) == ToLowerCase(Said(english));
    };
    const bool leaves = !isOffered && FrontWindow(m_seeing.Now()) > 0 && (is(typed, "Close") || is(typed, "Leave"));
    const auto* const command = std::ranges::find_if(kCommands, [&](const Command& each) {
        if (leaves) return each.name == "back";
        // "Buy for 100 gems" is a button, not the command, even if the button has just gone.
        const bool isWhole =
            rest.empty() || each.arguments == "NAME" || (each.arguments == "NUMBER" && ParseNumber<std::int64_t>(rest));
        return isWhole && is(word, each.name);
    });
    return command == std::end(kCommands) ? nullptr : command;
}
void Terminal::Touch(const Thing& thing, std::string_view words) {
    m_isToldOfLeaving = false;
    m_finger.Touch(thing, words);
}
// The line has a sequence such as "\x1b[D" for each arrow or other key without a letter.
static std::string WithoutKeys(std::string_view typed) {
    std::string line(typed);
    for (std::size_t at = 0; (at = line.find('\x1b', at)) != line.npos;) {
        const std::size_t end = line.find_first_not_of("O[0123456789;", at + 1);
        const bool isKey = end != line.npos && end > at + 1;
        line.erase(at, isKey ? end + 1 - at : 1);
    }
    return line;
}
void Terminal::Press(std::string_view line) {
    const std::string words = WithoutKeys(line);
    std::string_view typed = Trim(words);
    if (m_isOutdated) CatchUp();  // since the last reading, a window may have closed
    const Seen& seen = m_seeing.Now();
    const bool isUnderCover = IsUnderCover(seen);
    // Under the cover of an order, the same line doesn't order it once more.
    if (isUnderCover && m_turn.isAwaited && m_turn.again && typed == m_finger.Words()) return;
    const std::string& before = m_turn.wanted ? m_finger.Words() : m_turn.sought;
    if (!before.empty() && before != typed)
        m_hearing.Tell(*Format(Said("Nothing came of \"{0}\": you typed the next line too soon."), before));
    const bool hasCome = m_seeing.HasCome();
    // A reward may have opened a window that the player hasn't read yet.
    const bool isOvertaken = m_turn.isAwaited && m_turn.hasHeard && m_seeing.HasNewWindow() &&
                             std::ranges::count(seen.parts.front().things, Extra::ShowAll, &Thing::extra) == 0;
    const SentRequests unanswered = m_hearing.IsServerSilent() ? m_turn.asked : SentRequests();
    m_turn = Turn::Begin();
    m_turn.unanswered = unanswered;
    m_turn.isUnderCover = isUnderCover;
    m_isLeaving = false;
    if (m_finger.Write(typed)) return;
    if (DebugTools::HearChat(typed)) return;
    if (typed.starts_with('/')) typed = Trim(typed.substr(1));  // as in "/help"
    if (typed.empty()) return Look(typed);
    // Once a window has closed by itself, its "More" could be taken for "More food" on the screen below.
    const std::string closed = m_hearing.TakeWhyClosed();
    const bool isNumber = ParseNumber<std::size_t>(typed).has_value();
    const Thing* const meant = closed.empty() ? nullptr
                               : isNumber     ? m_seeing.Offered().Find(typed, seen)
                                              : m_seeing.Offered().FindRead(typed);
    if (meant && !IsThere(*meant, seen)) {
        m_hearing.Tell(closed);
        return Look({});
    }
    const Thing* const thing = m_seeing.Offered().Find(typed, seen);
    const std::string* const grey = FindGrey(seen, typed);
    const Command* const command = FindCommand(typed, thing || grey);
    const bool isTouch =
        thing && IsThing(*thing, typed, command ? command->name : "") && !(grey && IsRatherGrey(*thing, *grey, typed));
    const bool isBack = !isTouch && command && command->name == "back";
    // A player who leaves before the rewards of a draw are shown never sees them.
    if (IsDrawing() && seen.isPlaying && (isTouch || isBack)) return m_hearing.TellToWait(seen);
    const bool isForScreen = isTouch || isBack || !command;
    // During a login after a lost connection, for example, the player means what lies below its cover.
    if (isForScreen && isUnderCover) return void(m_turn.sought = typed);
    if ((isForScreen && hasCome) || (isBack && isOvertaken)) {  // meant for what was there before
        m_hearing.Tell(Said("You have something else in front of you by now."));
        return Look({});
    }
    if (isTouch) return Touch(*thing, typed);
    if (command) {
        m_isToldOfLeaving &= isBack;
        const std::size_t space = typed.find(' ');
        return (this->*command->run)(space == typed.npos ? "" : Trim(typed.substr(space)));
    }
    if (grey) return m_hearing.Tell(*Format(Said("\"{0}\" can't be touched now."), *grey));
    constexpr double kTwice = 3;  // seconds
    const bool isTypedTwice = typed == m_finger.Words() && m_turn.at < m_finger.TouchedAt() + kTwice;
    if (isTypedTwice) return m_seeing.ShowAgain();  // shows what the first touch has brought
    m_turn.sought = typed;
}
// The player may name something that appears a moment later, below a window that is closing or in the next place.
void Terminal::SeekWords() {
    constexpr double kWaiting = 0.8, kLonger = 1;  // seconds
    if (m_turn.sought.empty()) return;
    const Seen& seen = m_seeing.Now();
    const bool wasUnderCover = std::exchange(m_turn.isUnderCover, IsUnderCover(seen));
    if (m_turn.isUnderCover) return;
    if (wasUnderCover) return Press(std::exchange(m_turn.sought, {}));
    const bool isNumber = ParseNumber<std::size_t>(m_turn.sought).has_value();
    if (const Thing* const thing = isNumber ? nullptr : m_seeing.Offered().Find(m_turn.sought, seen))
        return Touch(*thing, std::exchange(m_turn.sought, {}));
    const double now = frame().realTime;
    if (now < m_turn.at + kWaiting || (!m_seeing.IsSettled() && now < m_turn.at + Seeing::kMoving)) {
        if (now > m_turn.at + kLonger) m_hearing.TellToWait(seen);
        return;
    }
    if (!isNumber && m_seeing.LeafTo(m_turn.sought)) return;
    TellMissing(std::exchange(m_turn.sought, {}));
}
void Terminal::TellMissing(const std::string& words) {
    const Seen& seen = m_seeing.Now();
    const Choices& choices = m_seeing.Offered();
    if (!seen.parts.empty() && !seen.isMainScreen && !m_seeing.HasNewWindow()) {
        const std::vector<Thing>& things = seen.parts.front().things;
        if (const auto field = std::ranges::find_if(things, &Thing::isUnwritten); field != things.end())
            return m_hearing.Tell(
                *Format(Said("There is no such thing here. If it is your text, touch \"{0}\" first."), field->name));
    }
    if (ParseNumber<std::size_t>(words))
        return m_hearing.Tell(*Format(Said("Nothing has the number {0} here."), words));
    const Thing* const gone = choices.FindRead(words);
    if (gone && FindScreen(seen)) return Touch(*gone, words);  // it is hidden until the screen is touched
    const std::string question = gone ? "" : choices.Ask(words);
    if (!question.empty()) return m_hearing.Tell(question);
    const auto [left, where] = choices.FindLeft(words, FrontWindow(seen));
    const bool isOfPhone = where < 0;  // a button of the phone's alert, which has closed
    if (left && where != FrontWindow(seen) && !isOfPhone) return m_finger.TellToLeave(*left);
    if (left || gone) return m_finger.TellGone();
    m_hearing.Tell(Said("There is no such thing here. \"help\" tells what you can type."));
}

}  // namespace game
