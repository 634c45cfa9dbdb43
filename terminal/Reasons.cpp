/*
 * Picks one sentence for the player by going through cases in a fixed order, where the first match
 * wins. For a touch, the state of the whole screen comes first, then the state written at the end
 * of the thing's name, and last a lookup by its own name. For a field, the typed text and the new
 * content are compared as numbers where both can be read as such.
 */
#include "terminal/Reasons.h"

#include <algorithm>

#include "core/text/Format.h"
#include "core/text/Number.h"
#include "data/shown/LocalizedText.h"
#include "net/RuntimeData.h"
#include "terminal/Names.h"
#include "terminal/Screen.h"
#include "terminal/words/KnownWords.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"

namespace game {

static bool Offers(const Seen& seen, std::string_view button) {
    return std::ranges::any_of(seen.parts, [&](const SeenPart& part) {
        return std::ranges::any_of(part.things,
                                   [&](const Thing& thing) { return thing.ownName.find(button) != std::string::npos; });
    });
}
// Whether the orders for the thing are on the screen already: it is touched again, or they stand under its name.
static bool IsOpen(const Thing& thing, const Seen& seen, bool isTouchedAgain) {
    return std::ranges::any_of(seen.parts, [&](const SeenPart& part) {
        // An empty title has to be ruled out, as every name starts with an empty text.
        return part.about == "orders" && !part.title.empty() && (isTouchedAgain || thing.name.starts_with(part.title));
    });
}
static bool IsFarAway(const Thing& thing, const Seen& seen) {
    // Compares objects, not names: the entry that offers the nearer view is a Thing of its own on
    // the same object.
    return std::ranges::any_of(ThingsIn(seen), [&](const Thing* each) {
        return each->extra == Extra::SeeFromNearby && each->object == thing.object;
    });
}

std::string WhyNothingComesOf(const Thing& thing, const Seen& seen, bool isTouchedAgain) {
    const std::string_view name = thing.name, ownName = thing.ownName;
    const auto is = [&](std::string_view state) {
        // "Tank | chosen" and "Tank (chosen)" match, "chosen Tank" doesn't.
        return name.ends_with("| " + Said(state)) || name.ends_with("(" + Said(state) + ")");
    };
    const bool isGrade = ownName.find("GradeUpSkills") != ownName.npos;
    if (!isGrade && Offers(seen, "btnGradeUpOk")) return Said("\"Go on\" first.");  // a new grade is being shown
    if (IsFarAway(thing, seen)) return Said("From far away you only look at places: \"See it from nearby\" first.");
    if (IsOpen(thing, seen, isTouchedAgain)) return Said("What you can do there stands above.");
    if (RuntimeData::IsInAwayServer() && name == Util::Text("GUILD_POPUP_VIP_BUTTON_02"))  // other servers have no shop
        return Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS");
    if (is("used by itself")) return Said("You choose the moment once skills aren't used by themselves.");
    if (isGrade) return Said(is("closed") ? "A higher grade opens it." : "You see it already.");
    if (is("chosen")) return Said("It is chosen already.");
    // "a/b/btnX" is looked up as "btnX". Without a slash, npos + 1 wraps to 0 and the whole name
    // is used.
    const std::string_view known = WhyNothing(ownName.substr(ownName.rfind('/') + 1));
    const bool isPlace = known == WhyNothing({}) && Offers(seen, "input_xPos");
    return isPlace ? Said("Write X and Y of a place on the map.") : std::string(known);
}

std::string WhatWasWritten(std::string_view typed, std::string_view before, std::string_view now) {
    const auto wanted = ParseNumber<std::int64_t>(typed), taken = ParseNumber<std::int64_t>(now);
    if (taken && taken == wanted) return before == now ? *Format(Said("It was {0} already."), *taken) : "";
    // The field holds no number, so only an unchanged text gets an answer.
    if (!taken) return typed == before && before == now ? Said("It stands there already.") : "";
    const bool stays = !wanted || before == now;  // some fields ignore a number that is too high
    if (stays) return *Format(Said("\"{0}\" isn't possible here: it stays {1}."), OneLine(typed), *taken);
    // Both numbers exist and differ here, since the returns above took the other cases. With 10
    // before, typing 500 and getting 300 makes 300 the most; typing 0 and getting 1 makes 1 the
    // least.
    return *Format(
        Said(*taken < *wanted ? "{0} is the most that is possible here." : "{0} is the least that is possible here."),
        *taken);
}

}  // namespace game
