/*
 * Looks up a built-in page by its address and gives its title and text in the player's language.
 */
#include "peer/web/Pages.h"

#include <algorithm>

#include "peer/Words.h"

namespace peer {

struct Page {
    std::string_view address, title, text;
};
// The English wording itself is handed to InLanguage, so a text that is changed here needs the
// same change among the translated words.
static constexpr Page kPages[] = {
    {"how to buy", "How to buy",
     "Touch what you like in the shop, and pay. Nobody takes your money here. Gold and gems come at once, all else by "
     "mail."},
    {"purchases", "The rules of the shop",
     "What you buy is yours for good, and can't be given back. Bought goods stay in your mail for a month."},
    {"likelihoods", "How likely each thing is",
     "Nothing is left to luck here. Each draw brings two shards of Dane, or of a hero once he needs no more. The "
     "first, fourth, seventh and tenth of a row bring training notes, too, the others a shard of a hero. A golden "
     "draw brings three times as much. Who draws ten times gets a ticket back. At the wheel all prizes come equally "
     "often."},
    {"community", "The community",
     "Here the players meet in the game itself: write to them in its chat, or join a guild."},
    {"homepage", "The game's page",
     "You know the game already. The handbook in its settings explains what there is to do."}};

game::Json::Object PageAt(std::string_view address, int language) {
    const auto* const page = std::ranges::find(kPages, address, &Page::address);
    // The address has to match exactly, capitals included. An unknown one gives an empty object,
    // which LoginSite passes on to the phone as the data.
    if (page == std::end(kPages)) return {};
    return {{"title", InLanguage(language, page->title)}, {"text", InLanguage(language, page->text)}};
}

}  // namespace peer
