/*
 * Keeps how far heroes' equipment has been raised and derives records, prices and combat help from
 * it. Only gained levels are stored, so a piece that was never raised needs no entry. An upgrade
 * takes two calls: IronFor checks the request and names the price, and Raise then applies it
 * without checking, so the caller must pay in between.
 */
#include "peer/heroes/Armoury.h"

#include <algorithm>

#include "core/Enums.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static constexpr int kKinds[] = {9361, 9362}, kFirstLevel = 1;

// The hero's number becomes part of each piece's ID, which keeps the same kind apart for different
// heroes.
std::vector<ObjID> Armoury::WornBy(int hero) {
    std::vector<ObjID> worn;
    for (const int kind : kKinds) worn.emplace_back(EnumCategory::Equipment, kind, hero);
    return worn;
}
int Armoury::LevelOf(const ObjID& piece) const {
    const auto raised = m_raised.find(piece);
    // A piece without an entry is at level 1; one that has gained 4 levels is at 5.
    return kFirstLevel + (raised == m_raised.end() ? 0 : raised->second);
}
answer::INFO_ITEM Armoury::Record(const ObjID& piece) const {
    return {.ItemID = piece,
            .Count = 1,
            .Description = ToBytes(
                answer::INFO_ITEM_DESC_EQUIPMENT{.LV = static_cast<std::uint8_t>(LevelOf(piece)), .Installed = true})};
}
std::vector<answer::INFO_ITEM> Armoury::Pieces(const answer::INFO_HERO& hero) const {
    std::vector<answer::INFO_ITEM> pieces;
    for (const ObjID& piece : hero.Equipments) pieces.push_back(Record(piece));
    return pieces;
}

static const SampleRow* RowOf(const ObjID& piece, int level) {
    return SampleRowOf("COMMON_ITEM_EQUIP_INFO", "[TABLE]",
                       {{"KIND", static_cast<std::int64_t>(piece.KIND())}, {"LV", level}});
}
static bool IsUnlocked(const answer::INFO_HERO& hero) {
    const auto who =
        SampleRowOf("COMMON_HERO_INFO", "[DEFAULT]", {{"KIND", static_cast<std::int64_t>(ObjID(hero.HeroID).KIND())}});
    const auto slots = SampleRowOf("COMMON_HERO_INFO", "[EQUIPMENTSLOT]", {{"Rare", who ? who->Number("Rare") : 0}});
    // A rarity without a slot row counts as unlocked. Otherwise the hero's own level must reach
    // UnlockLV.
    return !slots || hero.LV >= slots->Number("UnlockLV");
}
std::optional<std::int64_t> Armoury::IronFor(const proto::GS_CRAFT_EQUIP_UPGRADE_REQ& asked,
                                             const answer::INFO_HERO* hero, int castleLevel) const {
    const ObjID piece(asked.Item());
    const int now = LevelOf(piece), wanted = now + asked.AddLevel();
    const bool isHis = hero && std::ranges::count(hero->Equipments, piece) > 0 && IsUnlocked(*hero);
    const auto last = RowOf(piece, wanted);
    // Refuses additions of zero or less. The castle has to satisfy only the row of the last level
    // wanted.
    if (!isHis || !last || wanted <= now || castleLevel < last->Value("Requirements", "Building.1")) return {};
    std::int64_t iron = 0;
    // Each level on the way is paid for: from level 3 with 2 to add, the rows of 4 and 5 are
    // summed.
    for (int level = now + 1; level <= wanted; ++level)
        iron += RowOf(piece, level)->Value("Consumptions", "Resource.3");
    return iron;
}
answer::GS_CRAFT_EQUIP_UPGRADE_ACK Armoury::Raise(const proto::GS_CRAFT_EQUIP_UPGRADE_REQ& asked) {
    const ObjID piece(asked.Item());
    m_raised[piece] += asked.AddLevel();
    return {.Success = 1, .AddLevel = asked.AddLevel(), .Item = {Record(piece)}};
}
std::int64_t Armoury::HelpOf(const answer::INFO_HERO& hero) const {
    std::int64_t help = 0;
    // Pieces of a hero who is still locked add nothing, even though he wears them.
    if (!IsUnlocked(hero)) return help;
    for (const ObjID& piece : hero.Equipments) {
        const auto row = RowOf(piece, LevelOf(piece));
        for (const char* const what : {"BaseDamage.0:MUL", "Defense.0:MUL", "MaxLife.0:MUL"})
            help += row ? row->Value("Properties", what) : 0;
    }
    return help;
}

}  // namespace peer
