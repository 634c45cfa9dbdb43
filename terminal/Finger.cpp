#include "terminal/Finger.h"

#include <algorithm>

#include "core/InputBlock.h"
#include "core/SceneChangeManager.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/shown/Amount.h"
#include "engine/Frame.h"
#include "engine/Text.h"
#include "engine/Touch.h"
#include "engine/Widgets.h"
#include "net/NetGame.h"
#include "terminal/Hearing.h"
#include "terminal/Moment.h"
#include "terminal/Names.h"
#include "terminal/Prices.h"
#include "terminal/Reasons.h"
#include "terminal/Seeing.h"
#include "terminal/Turn.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"

namespace game {

bool Finger::IsTouched(const Thing& thing) const {  // in a list, the buttons of all rows have the same name
    return thing.ownName == m_touched.name && thing.subject == m_touched.place;
}
// The next offer of the same kind may take a button's place, at a higher price than the player has read.
bool Finger::RefusesPrice(const Thing& thing) {
    const Seen& seen = m_seeing.Now();
    const Thing* const read = seen.isMainScreen ? nullptr : m_seeing.Offered().AsRead(thing);  // nothing is sold there
    if (!read) return false;
    std::optional<std::int64_t> price;
    for (const Thing* const now : ThingsIn(seen)) {
        if (IsSame(*now, thing)) price = PriceOf(*now);
    }
    // A second touch this soon can't be about a price that has just changed.
    constexpr double kTwice = 2;  // seconds
    const bool isAgain = IsTouched(thing) && frame().realTime < m_touched.at + kTwice && m_touched.price;
    const auto known = isAgain || m_turn.wanted ? m_touched.price : PriceOf(*read);  // wanted: the touch had to wait
    if (!known || price <= known) return false;
    m_touched.price.reset();
    m_hearing.Tell(Said("It costs more by now."));
    m_seeing.ShowAgain();
    return true;
}
// Once an item is used up, the same button is about the next one. A player who touches the button again, with no other
// touch in between, still means the first item, even if there was time to read what took its place.
bool Finger::RefusesAnother(const Thing& thing) {
    const bool isOfWindow = thing.row.empty() && IsThere(thing, m_seeing.Now());  // a thing in a row is about that row
    if (!isOfWindow) return false;
    const bool isUsedUp = IsUsedUp(m_touched.subject);
    if (thing.ownName != m_touched.name || !(isUsedUp || m_seeing.IsAboutAnother())) return false;
    m_touched.subject.clear();
    m_hearing.Tell(*Format(
        Said(
            isUsedUp
                ? "The last of it is used up, and \"{0}\" is about the next thing. Touch it once more if you want that."
                : "\"{0}\" is about something else by now. Touch it once more if you want that."),
        ShortName(thing.name)));
    m_seeing.ShowAgain();
    return true;
}
bool Finger::RefusesNewcomer(const Thing& thing) {
    if (!HasGivenWay(thing, m_seeing.Now())) return false;
    thing.row.empty() ? m_hearing.Tell(Said("Another mission stands there by now.")) : TellGone();
    m_seeing.ShowAgain();
    return true;
}
void Finger::Touch(const Thing& thing, std::string_view words) {
    m_touched.words = words;
    const Seen& seen = m_seeing.Now();
    if (RefusesPrice(thing)) return;
    if (std::exchange(m_warning, thing.warning) != thing.warning && !thing.warning.empty())
        return m_hearing.Tell(thing.warning + " " + Said("Touch it once more if you want that."));
    if (!AsksToPay(seen) && !seen.parts.empty()) m_price = PriceOn(thing, seen);
    if (RefusesAnother(thing)) return;
    constexpr double kSoon = 6;  // seconds after a touch in which its order may still be on its way
    const double now = frame().realTime;
    m_turn.isSoon = IsTouched(thing) && thing.object == m_touched.object && now < m_touched.at + kSoon;
    const std::string subject = SubjectOf(seen);
    m_touched = {.name = thing.ownName,
                 .place = thing.subject,
                 .words = m_touched.words,
                 .subject = IsUsedUp(subject) ? "" : subject,  // an item that isn't his yet can't be used up
                 .object = thing.object,
                 .price = PriceOf(thing),
                 .at = now};
    m_turn.whyNothing = WhyNothingComesOf(thing, seen, m_turn.isSoon);
    m_turn.wanted = thing;
    TryAgain();
}

constexpr double kComingIn = 8;  // seconds until a window can be touched; some play a scene first

// A second touch would close the window that the first one has opened above the thing.
static bool IsCovered(const Thing& thing, const Seen& seen) {
    return FrontWindow(seen) != 0 && !IsThere(thing, seen);
}
// Many windows block touches while they open, so the finger goes on trying for a while.
void Finger::TryAgain() {
    if (!m_turn.wanted || IsUnderCover(m_seeing.Now())) return;
    const Thing wanted = *m_turn.wanted;
    if (m_turn.isSoon && IsCovered(wanted, LookAround())) {
        m_turn.wanted.reset();
        return m_seeing.ShowAgain();
    }
    const Seen& seen = m_seeing.Now();
    const double now = frame().realTime;
    const bool isPatient = now < m_turn.at + kComingIn, goesOn = seen.isTyping || seen.isPlaying;
    const bool isBelow = m_seeing.Offered().LiesBelow(wanted, seen);
    if (isBelow && goesOn && isPatient) return;  // the window above it may close by itself
    const bool isHeld = Util::IsBlockedInput() && isPatient;
    const bool isArriving = seen.isMainScreen && SceneChangeManager::IsChanging();
    const bool isRenewing = IsRenewing(wanted);  // lasts only a moment
    const bool isEarly = IsFingerDown() || ((isArriving || isRenewing || IsUnfolding(wanted)) && isPatient);
    const bool hasWaited = !isEarly && now > m_turn.at;
    if (isBelow) TellToLeave(wanted);
    if (isBelow || (hasWaited && RefusesPrice(wanted)) || RefusesNewcomer(wanted)) return m_turn.wanted.reset();
    const int nextRequest = NetGame::Instance().Requests().Last() + 1;
    const bool isTouched = !isEarly && wanted.touch();
    const bool isCovered = goesOn && isPatient && IsThere(wanted, seen);
    if (isEarly || (!isTouched && (isHeld || isCovered || WakesScreen()))) {
        constexpr double kReaction = 1;  // seconds
        if (now > m_turn.at + kReaction && !isRenewing) m_hearing.TellToWait(seen);
        return;
    }
    m_turn.wanted.reset();
    // What has happened while the touch waited is no answer to it.
    m_turn.hasHeard = false;
    const bool waitsForFirst = m_turn.isSoon && m_turn.unanswered.Any();  // a second touch waits for the same answer
    m_turn.asked = waitsForFirst ? m_turn.unanswered : SentRequests{.first = nextRequest};
    m_seeing.ExpectAnswer(isTouched);
    if (now > m_turn.at && m_seeing.IsRead()) m_seeing.ShowChangedNumbers();
    m_turn.isAwaited = true;
    if (isTouched) {
        m_turn.again = wanted;
        TellTouched(wanted);
    } else {
        TellMissed(wanted);
    }
    m_turn.at = now;
}
// Some buttons hide while nobody touches the screen. The player may still have read their names, so a touch of the
// screen brings them back first.
bool Finger::WakesScreen() {
    constexpr double kComing = 1.5;  // seconds
    const double now = frame().realTime;
    if (now < m_wokenAt + kComing) return true;
    if (m_wokenAt > m_turn.at) return false;
    const Thing* const screen = FindScreen(m_seeing.Now());
    if (!screen || m_turn.wanted->extra == Extra::TouchScreen) return false;
    m_wokenAt = now;
    return Thing(*screen).touch();
}

void Finger::TellToLeave(const Thing& thing) {
    m_hearing.Tell(
        *Format(Said("First leave this window: \"{0}\" stood there before it came."), ShortName(thing.name)));
}
void Finger::TellGone() {
    m_hearing.Tell(Said("You can't reach it: it is gone, or something lies above it."));
}
static Input* SelectedField() {  // null: none is selected, or its window has closed
    const Ref<SceneObject> touched = UiCamera::selectedObject;
    return touched && touched->active() ? touched->get<Input>() : nullptr;
}
void Finger::TellTouched(const Thing& thing) {
    if (thing.slide) m_slider = thing;
    if (thing.name.ends_with("| " + Said("touch it to open it"))) m_hearing.Tell(Said("It is open now."));
    if (m_slider || SelectedField()) m_hearing.Tell(Said("Type it now."));
}
void Finger::TellMissed(const Thing& thing) {
    const Seen& seen = m_seeing.Now();
    // What the player wanted to end may have ended by itself.
    const bool leaves = Leaves(thing) || thing.extra == Extra::ShowAll || thing.ownName == "btnSkip";
    const bool seesWhereHeIs = m_seeing.Offered().RenumberedAt() > m_turn.at;
    if (leaves && m_seeing.IsRead() && seesWhereHeIs) return void(m_turn.hasHeard = true);  // nothing more was wanted
    if (leaves && m_seeing.IsRead()) return m_hearing.Tell(Said("That window closes by itself."));
    if (leaves || seen.isTyping || seen.isPlaying) return m_seeing.ShowAgain();  // it has begun by itself
    const int front = FrontWindow(seen);  // below 0: the phone asks something, and the window is still there
    const bool hasClosed = front >= 0 && front < m_seeing.Offered().Window();
    if (hasClosed) return m_hearing.Tell(Said("That window has closed meanwhile."));
    m_turn.isSoon ? m_seeing.ShowAgain() : TellGone();  // what the first touch has opened may still be coming
}

// "1,000" becomes "1000" if that is how the game writes it.
static std::string WithoutGroups(std::string_view typed) {
    std::string digits(typed);
    std::erase_if(digits, [](char sign) { return sign == ',' || sign == '.'; });
    const auto number = ParseNumber<std::int64_t>(digits);
    return number && InOwnWriting(Util::WholeAmount(*number)) == typed ? digits : std::string(typed);
}
// Replaces what stands in the field, as a phone's keyboard would. False: the field takes nothing of it.
static bool Replace(Input& field, std::string_view typed) {
    const std::string before = field.value;
    if (typed.empty()) return field.value = "", true;
    field.value.set("");  // without a word to the window, which may fill an empty field at once
    field.type(typed);
    if (!field.value->empty()) return true;
    field.value = before;
    return false;
}
// The line goes to the field that was touched last, or sets a slider.
bool Finger::Write(std::string_view typed) {
    const std::optional<Thing> slider = std::exchange(m_slider, std::nullopt);
    if (Input* const field = SelectedField()) {
        const std::string before = field->value;
        const std::string line = ParseNumber<std::int64_t>(before) ? WithoutGroups(typed) : std::string(typed);
        const int most = field->characterLimit;  // on a phone, the player would see that no more letters come
        if (most > 0 && engine::units(line) > static_cast<std::size_t>(most)) {
            field->setSelected(false);
            m_hearing.Tell(*Format(Said("That is too long: {0} letters fit here."), most));
            return true;
        }
        const bool isTaken = Replace(*field, line);
        if (isTaken) field->submit();
        field->setSelected(false);
        isTaken ? TellWritten(line, before, *field->value, &field->object())
                : m_hearing.Tell(*Format(Said("\"{0}\" isn't possible here."), OneLine(typed)));
        return true;
    }
    const auto before = slider ? slider->slide(std::nullopt) : std::nullopt;
    if (!before) return false;
    const std::string line = WithoutGroups(typed);
    const auto now = slider->slide(ParseNumber<std::int64_t>(line));
    TellWritten(line, std::to_string(*before), std::to_string(*now), slider->object);
    return true;
}
void Finger::TellWritten(std::string_view typed, std::string_view before, std::string_view now,
                         const SceneObject* field) {
    if (typed.empty() && before.empty()) return m_hearing.Tell(Said("You have written nothing."));
    const std::string other = WhatWasWritten(typed, before, now);
    if (!other.empty()) return m_hearing.Tell(other);
    const auto isIt = [&](const Thing* thing) { return thing->object == field; };
    const Seen& seen = m_seeing.Now();
    // A window may have opened above the field. A cover soon uncovers it.
    if (!seen.isBlocked && std::ranges::none_of(ThingsIn(seen), isIt))
        m_hearing.Tell(*Format(Said("\"{0}\" is written in the window below this one."), OneLine(now)));
}

}  // namespace game
