/*
 * Keeps two kinds of memory as texts in LocalData: the heroes last sent against a target, and the
 * choice about repeated fights. Nothing is cached here: each read parses the stored text again,
 * and each write loads the entries, changes or adds one, and stores the text anew. The battle
 * result and SetSquads both end in the Set that takes hero kinds, so the deck format is written in
 * one place.
 */
#include "model/troops/DepartureMemory.h"

#include <algorithm>
#include <optional>
#include <string>

#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/local/LocalData.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_FIRST.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_SQUAD.h"

namespace game {

// Heroes

namespace {
struct DeckInfo {  // stored as "user,category,kind,hero,hero,…;"
    std::int64_t userID = 0;
    std::int32_t category = 0, kind = 0;
    std::vector<std::int32_t> heroes;

    // The kind is cut to 32 bits here just as Set does when it stores it, so both sides match.
    bool IsFor(EnumCategory target, std::uint64_t targetKind) const {
        return userID == User::UserID() && category == static_cast<std::int32_t>(target) &&
               kind == static_cast<std::int32_t>(targetKind);
    }
};
}  // namespace

// Entries with fewer than three fields, or without a readable user, category or kind, are dropped;
// so is an empty piece after the last semicolon.
static std::optional<DeckInfo> ParseDeck(std::string_view text) {
    const auto fields = Split(text, ',');
    if (fields.size() < 3) return {};
    const auto user = ParseNumber<std::int64_t>(fields[0]);
    const auto category = ParseNumber<std::int32_t>(fields[1]), kind = ParseNumber<std::int32_t>(fields[2]);
    if (!user || !category || !kind) return {};
    // A deck is read with exactly eight places: "7,2,5,101,103" gives 101, 103 and six zeros, and
    // heroes after the eighth are ignored. An unreadable hero becomes 0, so the others keep their
    // places.
    constexpr std::size_t kPlaces = 8;
    DeckInfo deck{*user, *category, *kind, std::vector<std::int32_t>(kPlaces)};
    for (std::size_t i = 0; i < kPlaces && i + 3 < fields.size(); ++i) {
        deck.heroes[i] = ParseNumber<std::int32_t>(fields[i + 3]).value_or(0);
    }
    return deck;
}
static std::vector<DeckInfo> LoadDecks() {
    std::vector<DeckInfo> decks;
    for (const auto text : Split(LocalData::BattleAutoSquadRegist, ';')) {
        if (auto deck = ParseDeck(text)) decks.push_back(std::move(*deck));
    }
    return decks;
}

std::vector<std::int32_t> SquadAutoRegist::Get(EnumCategory category, std::uint64_t kind) {
    for (DeckInfo& deck : LoadDecks()) {
        // The decks are a temporary parsed from the text, so moving the heroes out doesn't touch
        // what is stored.
        if (deck.IsFor(category, kind)) return std::move(deck.heroes);
    }
    return {};
}
std::vector<ObjID> SquadAutoRegist::Targets() {
    std::vector<ObjID> targets;
    for (const DeckInfo& deck : LoadDecks()) {
        if (deck.userID == User::UserID()) targets.emplace_back(static_cast<EnumCategory>(deck.category), deck.kind);
    }
    return targets;
}
void SquadAutoRegist::Set(EnumCategory category, std::uint64_t kind, const std::vector<std::int32_t>& heroes) {
    // Loads the decks of all users on this phone, since the text is replaced as a whole below and
    // the others would be lost.
    auto decks = LoadDecks();
    const auto known = std::ranges::find_if(decks, [&](const DeckInfo& deck) { return deck.IsFor(category, kind); });
    if (known != decks.end()) {
        known->heroes = heroes;
    } else {
        decks.push_back({User::UserID(), static_cast<std::int32_t>(category), static_cast<std::int32_t>(kind), heroes});
    }
    std::string text;
    for (const DeckInfo& deck : decks) {
        text += std::to_string(deck.userID) + ',' + std::to_string(deck.category) + ',' + std::to_string(deck.kind);
        // An empty list is written as "7,2,5,;" and read back as eight zeros, so Get doesn't
        // return an empty vector for it.
        if (deck.heroes.empty()) text += ',';
        for (const std::int32_t hero : deck.heroes) text += ',' + std::to_string(hero);
        text += ';';
    }
    LocalData::BattleAutoSquadRegist = text;
}
void SquadAutoRegist::Set(const proto::INFO_FIELD_BATTLE_RESULT& result) {
    if (!result.FirstContents()) return;
    const ObjID target(static_cast<std::uint64_t>(result.FirstContents()->ContentID()));
    std::vector<std::int32_t> heroes;
    for (const auto& squad : result.Squads()) {
        // Starts at 0, so a squad without a hero still takes its place. With several heroes, the
        // last one counts.
        std::int32_t& hero = heroes.emplace_back();
        for (const auto& leader : squad.Heroes()) hero = static_cast<std::int32_t>(ObjID(leader.HeroID()).KIND());
    }
    Set(target.Category(), target.KIND(), heroes);
}
void SquadAutoRegist::SetSquads(const ObjID& target, const std::vector<ObjID>& squads) {
    // An empty choice leaves the kept heroes as they are.
    if (squads.empty()) return;
    std::vector<std::int32_t> heroes;
    for (const ObjID& squad : squads) {
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
        if (hero) heroes.push_back(static_cast<std::int32_t>(hero->Kind()));
    }
    Set(target.Category(), target.KIND(), heroes);
}

// Choices: spread over three texts by their target, each choice ending with @

static CacheValue<std::string>& TextOf(std::uint64_t target) {
    CacheValue<std::string>* const texts[] = {&LocalData::DepartureLocalRegist01, &LocalData::DepartureLocalRegist02,
                                              &LocalData::DepartureLocalRegist03};
    // Target 7 gives 7 % 3 = 1, the second text. Reading and writing must both go through here,
    // and another number of texts would make kept choices be sought in the wrong one.
    return *texts[target % std::size(texts)];
}
static std::vector<DepartureLocalProperty> LoadChoices(std::uint64_t target) {
    std::vector<DepartureLocalProperty> choices;
    for (const auto text : Split(TextOf(target), '@')) {
        if (text.empty()) continue;
        // Unreadable entries are skipped, and so vanish when Set next writes this text.
        if (const auto choice = Util::JsonToObject<DepartureLocalProperty>(text)) choices.push_back(*choice);
    }
    return choices;
}
DepartureLocalProperty DepartureLocalRegist::Get(std::uint64_t target) {
    const auto choices = LoadChoices(target);
    const auto known = std::ranges::find(choices, target, &DepartureLocalProperty::ID);
    // The default carries the target's id and zeros, so a caller can fill it in and pass it to
    // Set.
    return known != choices.end() ? *known : DepartureLocalProperty{.ID = target};
}
void DepartureLocalRegist::Set(const DepartureLocalProperty& choice) {
    // A kept choice can be replaced but not reset to zeros, and an unchanged one causes no write.
    if (choice.ID == 0 || (choice.MultiBattle == 0 && choice.MultiBattleKIND == 0) || Get(choice.ID) == choice) return;
    auto choices = LoadChoices(choice.ID);
    const auto known = std::ranges::find(choices, choice.ID, &DepartureLocalProperty::ID);
    if (known != choices.end()) {
        *known = choice;
    } else {
        choices.push_back(choice);
    }
    std::string text;
    // The record holds only numbers, so no value can contain the @ that separates the entries. A
    // text field would break that.
    for (const DepartureLocalProperty& kept : choices) text += Util::ObjectToJson(kept) + '@';
    TextOf(choice.ID) = text;
}

}  // namespace game
