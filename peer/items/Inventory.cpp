/*
 * Keeps stacks of goods as plain counters and pieces of equipment as a list, and turns requests
 * into changes of both. Use and Open cut a count down to what is held, while trades and work on
 * equipment are refused before anything changes. Crafting takes two calls: IronFor checks the
 * request and names the iron to pay, then Craft takes the materials without checking again.
 * Answers that change stacks repeat Items, so they must be filled in after the counters have
 * changed. Exchange takes the tokens but leaves it to the caller to store the goods.
 */
#include "peer/items/Inventory.h"

#include <algorithm>
#include <chrono>

#include "core/Enums.h"
#include "core/text/Json.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

// The last number tells the stacks apart in the bag. It stays below those of equipment, which
// AddPiece numbers above 300. In rewards and consumptions, ModValue1 puts an amount there instead,
// so stacks are compared by ContentID.
static const ObjID kBarrel(EnumCategory::Item, 201, 201), kCrate(EnumCategory::Package, 1, 202),
    kChest(EnumCategory::Package, 935001, 203), kOre(EnumCategory::Item, 935001, 204),
    kSteel(EnumCategory::Item, 935002, 205), kToken(EnumCategory::Item, 935003, 206),
    kParcel(EnumCategory::Package, 960501, 207);

std::vector<answer::INFO_ITEM> Inventory::Items() const {
    // Empty stacks are listed as well, so that an answer also shows when one has run out.
    return {{.ItemID = kBarrel, .Count = m_barrels}, {.ItemID = kCrate, .Count = m_crates},
            {.ItemID = kChest, .Count = m_chests},   {.ItemID = kOre, .Count = m_ore},
            {.ItemID = kSteel, .Count = m_steel},    {.ItemID = kToken, .Count = m_tokens},
            {.ItemID = kParcel, .Count = m_parcels}};
}
answer::INFO_ASSET Inventory::Oil() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Oil), .Value = m_oil};
}
ObjID Inventory::AddBarrels(int count) {
    m_barrels += count;
    // Carries the number added, not the new total.
    return kBarrel.ModValue1(static_cast<std::uint64_t>(count));
}
bool Inventory::Put(const ObjID& things) {
    // A new kind of stack needs a line here and one in Items. Otherwise Put turns it away, or the
    // answers don't show it.
    const std::pair<const ObjID*, int*> kPlaces[] = {{&kBarrel, &m_barrels}, {&kCrate, &m_crates}, {&kChest, &m_chests},
                                                     {&kOre, &m_ore},        {&kSteel, &m_steel},  {&kToken, &m_tokens},
                                                     {&kParcel, &m_parcels}};
    for (const auto& [thing, held] : kPlaces) {
        if (things.ContentID() != thing->ContentID()) continue;
        *held += static_cast<int>(things.Value1());
        return true;
    }
    return false;
}
void Inventory::AddPiece(int kind, int level) {
    // Remove doesn't lower m_made, so the number of a piece that is gone isn't given out again.
    // Craft also derives the quality of the next piece from it.
    m_pieces.push_back({.id = ObjID(EnumCategory::Equipment, kind, 300 + ++m_made), .level = level});
}
bool Inventory::Holds(const ObjID& item) {
    return item.ContentID() == kBarrel.ContentID();
}

bool Inventory::HasLeft(const ObjID& item) const {
    return Holds(item) && m_barrels > 0;
}

int Inventory::OilIn(std::int64_t barrels) const {
    constexpr int kOilInOne = 500;
    // Limits the count to the barrels held: a request for 5 with 2 in stock gives 1,000 oil, and a
    // negative one gives none.
    return static_cast<int>(std::clamp<std::int64_t>(barrels, 0, m_barrels)) * kOilInOne;
}
void Inventory::OpenBarrels(std::int64_t count) {
    // The oil has to be added before the barrels are taken, because OilIn limits the count by
    // m_barrels. In the other order, opening the last 3 barrels would yield nothing.
    m_oil += OilIn(count);
    m_barrels -= static_cast<int>(std::clamp<std::int64_t>(count, 0, m_barrels));
}
answer::GS_INVEN_USE_RESOURCE_ACK Inventory::Use(const proto::GS_INVEN_USE_RESOURCE_REQ& asked) {
    const int before = m_barrels;
    OpenBarrels(asked.Count());
    // The difference gives the barrels really opened, which may be fewer than asked for.
    return {.Consumption = kBarrel.ModValue1(static_cast<std::uint64_t>(before - m_barrels)),
            .Asset = {Oil()},
            .Item = Items()};
}
static ObjID Some(const ObjID& thing, int count) {
    return thing.ModValue1(static_cast<std::uint64_t>(count));
}
answer::GS_INVEN_USE_PACKAGE_ACK Inventory::Open(const proto::GS_INVEN_USE_PACKAGE_REQ& asked) {
    constexpr int kBarrelsInOne = 3, kOreInOne = 25, kSteelInOne = 4;
    if (ObjID(asked.ItemID()).ContentID() == kParcel.ContentID()) {
        const int count = static_cast<int>(std::clamp<std::int64_t>(asked.Count(), 0, m_parcels));
        m_parcels -= count;
        answer::GS_INVEN_USE_PACKAGE_ACK answer{.Consumption = Some(kParcel, count)};
        for (const ObjID& each : ContentsOfPackage(static_cast<std::int64_t>(kParcel.KIND()))) {
            // Value1 is the amount in one parcel, so two parcels with 5 of a thing give 10.
            const ObjID things = Some(each, count * static_cast<int>(each.Value1()));
            // Things that have no stack here are left out of the rewards, so the answer lists just
            // what was stored.
            if (Put(things)) answer.Rewards.push_back(things);
        }
        answer.Item = Items();
        return answer;
    }
    // An ID that is neither a parcel nor a chest counts as a crate.
    const bool isChest = ObjID(asked.ItemID()).ContentID() == kChest.ContentID();
    // A reference, so that the limit and the subtraction below work on the counter of the chosen
    // package.
    int& held = isChest ? m_chests : m_crates;
    const int count = static_cast<int>(std::clamp<std::int64_t>(asked.Count(), 0, held));
    held -= count;
    m_barrels += count * kBarrelsInOne;
    answer::GS_INVEN_USE_PACKAGE_ACK answer{.Consumption = Some(isChest ? kChest : kCrate, count),
                                            .Rewards = {Some(kBarrel, count * kBarrelsInOne)}};
    // A chest holds the barrels of a crate and more: two chests give 6 barrels, 50 ore and 8
    // steel. The steel is reported apart, as a lucky reward.
    if (isChest) {
        m_ore += count * kOreInOne;
        m_steel += count * kSteelInOne;
        answer.Rewards.push_back(Some(kOre, count * kOreInOne));
        answer.LuckyRewards = {Some(kSteel, count * kSteelInOne)};
    }
    answer.Item = Items();
    return answer;
}

// Recipes

static constexpr int kOreForSteel = 10;
// Costs of one piece. Craft takes the steel, while the iron isn't kept here and is just reported
// by IronFor.
struct EquipmentRecipe {
    int kind, iron, steel;
};
static constexpr EquipmentRecipe kEquipment[] = {{9350, 200, 5}, {9351, 300, 8}};
static constexpr int kSteelRecipe = 935010;

static const EquipmentRecipe* RecipeOf(int kind) {
    const auto* const recipe = std::ranges::find(kEquipment, kind, &EquipmentRecipe::kind);
    // Null also stands for the steel recipe, which isn't in the table. Craft relies on this to
    // choose its branch.
    return recipe == std::end(kEquipment) ? nullptr : recipe;
}
// None refuses the request, while 0 allows it without iron. Two pieces of 9351 need 16 steel in
// stock and cost 600 iron.
std::optional<std::int64_t> Inventory::IronFor(const proto::GS_CRAFT_ITEM_REQ& asked) const {
    const int count = asked.Count();
    if (count < 1 || count > kMostAtOnce) return std::nullopt;
    if (asked.KIND() == kSteelRecipe) return m_ore >= count * kOreForSteel ? std::optional(0) : std::nullopt;
    const EquipmentRecipe* const recipe = RecipeOf(asked.KIND());
    return recipe && m_steel >= count * recipe->steel ? std::optional(count * recipe->iron) : std::nullopt;
}
// Call this only after IronFor has accepted the same request. Nothing is checked here, so the
// counters could drop below zero.
answer::GS_CRAFT_ITEM_ACK Inventory::Craft(const proto::GS_CRAFT_ITEM_REQ& asked) {
    const int count = asked.Count();
    answer::GS_CRAFT_ITEM_ACK answer{.KIND = asked.KIND(), .Count = count};
    if (const EquipmentRecipe* const recipe = RecipeOf(asked.KIND())) {
        m_steel -= count * recipe->steel;
        for (int i = 0; i < count; ++i) {
            // Each quality is about as likely as LVRate in COMMON_ITEM_EQUIP_INFO says. The best one comes once in a
            // hundred pieces.
            static constexpr int kQualities[] = {0, 1, 2, 0, 0, 1, 0, 0, 1, 3, 0, 1, 0, 2, 0, 1, 0, 0, 2, 1};
            constexpr int kBest = 4, kRare = 100;
            // Picks by the number of pieces made so far, not at random. In twenty pieces, ten get
            // 0, six get 1, three get 2 and one gets 3.
            const int quality = kQualities[static_cast<std::size_t>(m_made) % std::size(kQualities)];
            // The quality becomes the level of the piece. With m_made at 99 the table would give
            // 1, but the remainder 99 gives the best one. AddPiece raises m_made, so the next
            // round reads the next entry.
            AddPiece(recipe->kind, m_made % kRare == kRare - 1 ? kBest : quality);
            answer.Item.push_back(m_pieces.back().Record());
        }
    } else {
        m_ore -= count * kOreForSteel;
        m_steel += count;
    }
    for (const auto& item : Items()) answer.Item.push_back(item);
    return answer;
}

// The trader

struct Offer {
    // A reference, so an offer must name an object that outlives the table and is initialized
    // before it, as the constants of this file are.
    const ObjID& thing;
    int count, tokens, limit;
};
// The kind of a counter is this number plus the index of the offer. Trader, Trades and Exchange
// all depend on that, so the order of the offers matters.
static constexpr int kFirstCounter = 20001;            // first of the resource points that count exchanges
static const ObjID kFood(EnumCategory::Item, 59'301);  // in sacks, which are opened at once
// The first offer gives 2 barrels for 3 tokens, up to five times a day. Exchange checks an index
// against the size of m_trades and then uses it here, so both must have the same length.
static const Offer kOffers[] = {{kBarrel, 2, 3, 5}, {kSteel, 3, 4, 2}, {kFood, 2, 3, 5}};

void Inventory::Renew(std::int64_t day) {
    // Stores the new day and compares the old one in a single step, so further calls on the same
    // day change nothing.
    if (std::exchange(m_day, day) == day) return;
    // Tops the tokens up rather than adding to them. A player who has saved more keeps them.
    m_tokens = std::max(m_tokens, kTokens);
    m_trades = {};
}
answer::INFO_MISSION_SCHEDULE Inventory::Trader() const {
    Json::Array offers;
    for (std::size_t i = 0; i < std::size(kOffers); ++i) {
        const Offer& offer = kOffers[i];
        const Json price(Json::Object{{"ContentID", kToken.ContentID()}, {"Count", offer.tokens}});
        offers.emplace_back(Json::Object{{"ContentID", offer.thing.ContentID()},
                                         {"Count", offer.count},
                                         {"Limit", offer.limit},
                                         {"EnumResourcePoint", kFirstCounter + i},
                                         {"Consumption", Json::Array{price}}});
    }
    // The offers run for the day last given to Renew, from its first second to the start of the
    // next, so Renew has to come first.
    return {.GroupID = static_cast<int>(EnumEventCategory::Event_Item_Exchange),
            .KIND = 9350,
            .DataBaseID = 1,
            .BeginTime = m_day * kDaySeconds,
            .EndTime = (m_day + 1) * kDaySeconds,
            .Properties = Json(Json::Object{{"Item", offers}}).Write()};
}
std::vector<answer::INFO_ASSET> Inventory::Trades() const {
    std::vector<answer::INFO_ASSET> trades;
    for (std::size_t i = 0; i < m_trades.size(); ++i)
        trades.push_back({.KIND = static_cast<std::int64_t>(kFirstCounter + i), .Value = m_trades[i]});
    return trades;
}
std::optional<ObjID> Inventory::Exchange(const proto::GS_EXCHANGE_REQ& asked) {
    // A kind below the first counter gives a negative difference, which becomes a huge index in
    // the cast. The one comparison below thus catches both ends.
    const auto place = static_cast<std::size_t>(asked.ExChangResourceType() - kFirstCounter);
    if (place >= m_trades.size()) return std::nullopt;
    const Offer& offer = kOffers[place];
    const int count = asked.Count();
    // The count is held against what is left of the limit before it is multiplied. After 3 of 5
    // trades for barrels, 3 more are refused, while 2 cost 6 tokens and bring 4 barrels.
    if (count < 1 || count > offer.limit - m_trades[place] || m_tokens < count * offer.tokens) return std::nullopt;
    m_trades[place] += count;
    m_tokens -= count * offer.tokens;
    return offer.thing.ModValue1(static_cast<std::uint64_t>(count * offer.count));
}

// Equipment

answer::INFO_ITEM Inventory::Piece::Record() const {
    // The details of a piece travel as bytes in the description, unlike those of a stack. Slot is
    // the shorter form, without experience and lock.
    return {.ItemID = id,
            .Count = 1,
            .Description = ToBytes(answer::INFO_ITEM_DESC_EQUIPMENT{.LV = static_cast<std::uint8_t>(level),
                                                                    .AwakenLV = static_cast<std::uint8_t>(grade),
                                                                    .AwakenItemCnt = points,
                                                                    .Exp = experience,
                                                                    .Installed = isWorn,
                                                                    .Locked = isLocked})};
}
answer::INFO_EQUIPMENT_SLOT Inventory::Piece::Slot() const {
    return {.ItemID = id,
            .LV = static_cast<std::uint8_t>(level),
            .AwakenLV = static_cast<std::uint8_t>(grade),
            .Installed = isWorn};
}
Inventory::Piece* Inventory::Find(const ObjID& id) {
    // Compares the whole ID, since pieces of one kind differ just in their number. The pointer
    // goes stale when AddPiece or Remove changes the list.
    const auto piece = std::ranges::find(m_pieces, id, &Piece::id);
    return piece == m_pieces.end() ? nullptr : &*piece;
}
static const SampleRow* RowOf(const ObjID& piece, int level) {
    // Null if the table has no such level, which also ends the climb in Improve.
    return SampleRowOf("COMMON_ITEM_EQUIP_INFO", "[TABLE]",
                       {{"KIND", static_cast<std::int64_t>(piece.KIND())}, {"LV", level}});
}
bool Inventory::CanSpare(const ObjID& id) {
    const Piece* const piece = Find(id);
    return piece && !piece->isWorn && !piece->isLocked;
}
// The piece must exist. The ID passed in must not be the field of a piece in the list, because
// erasing moves pieces while it is still being compared.
answer::INFO_ITEM Inventory::Remove(const ObjID& id) {
    answer::INFO_ITEM gone = Find(id)->Record();
    // A count of zero reports that the piece is gone.
    gone.Count = 0;
    std::erase_if(m_pieces, [&](const Piece& piece) { return piece.id == id; });
    return gone;
}
std::vector<answer::INFO_ITEM> Inventory::Improve(const ObjID& id, const std::vector<ObjID>& others) {
    const bool areFree =
        std::ranges::all_of(others, [&](const ObjID& other) { return other != id && CanSpare(other); });
    // Refuses with an empty list if the piece is unknown, or if one of the others is worn, locked,
    // unknown or the piece itself.
    if (!Find(id) || others.empty() || !areFree) return {};
    std::vector<answer::INFO_ITEM> changed;
    int gained = 0;
    for (const ObjID& other : others) {
        const Piece* const piece = Find(other);  // null: the request names it twice
        const auto row = piece ? RowOf(other, piece->level) : nullptr;
        if (!row) continue;
        gained += static_cast<int>(row->Number("EXP"));
        changed.push_back(Remove(other));
    }
    // Looked up after the removals, which may have moved the piece in the list.
    Piece& piece = *Find(id);
    piece.experience += gained;
    // One gift can bring several levels, and the rest is kept. If two levels need 100 and 120,
    // then 250 experience raises the piece twice and leaves 30.
    for (auto row = RowOf(id, piece.level); row; row = RowOf(id, piece.level)) {
        const auto needed = static_cast<int>(row->Number("EXPMAX"));
        // A need of zero marks a level that can't be raised. Without this test, the piece would
        // pass it for nothing.
        if (needed == 0 || piece.experience < needed) break;
        piece.experience -= needed;
        ++piece.level;
    }
    changed.push_back(piece.Record());
    return changed;
}
std::optional<answer::GS_INVEN_SELL_EQUIP_ACK> Inventory::Sell(const std::vector<ObjID>& pieces) {
    // One piece that is worn, locked or unknown stops the whole sale.
    if (!std::ranges::all_of(pieces, [&](const ObjID& piece) { return CanSpare(piece); })) return std::nullopt;
    answer::GS_INVEN_SELL_EQUIP_ACK sold{.Equipments = pieces};
    int steel = 0;
    for (const ObjID& id : pieces) {
        const Piece* const piece = Find(id);
        // A piece named twice isn't found the second time, so it is paid for once.
        const auto row = piece ? RowOf(id, piece->level) : nullptr;
        if (!row) continue;
        steel += static_cast<int>(row->Value("Sell", "Item.935002"));
        // Steel for the grade comes on top of the price for the level. Both are read before
        // Remove, which leaves the pointer stale.
        const auto awakened = SampleRowOf("COMMON_ITEM_EQUIP_AWAKEN_INFO", "[TABLE]",
                                          {{"KIND", static_cast<std::int64_t>(id.KIND())}, {"AwakenLV", piece->grade}});
        if (awakened) steel += static_cast<int>(awakened->Value("RefundItem", "Item.935002"));
        sold.Item.push_back(Remove(id));
    }
    m_steel += steel;
    if (steel > 0) sold.Rewards = {kSteel.ModValue1(static_cast<std::uint64_t>(steel))};
    for (const auto& item : Items()) sold.Item.push_back(item);
    return sold;
}
std::vector<answer::INFO_ITEM> Inventory::Pieces() const {
    std::vector<answer::INFO_ITEM> records;
    for (const Piece& piece : m_pieces) records.push_back(piece.Record());
    return records;
}
std::vector<answer::INFO_EQUIPMENT_SLOT> Inventory::Worn() const {
    std::vector<answer::INFO_EQUIPMENT_SLOT> worn;
    for (const Piece& piece : m_pieces) {
        if (piece.isWorn) worn.push_back(piece.Slot());
    }
    return worn;
}

std::optional<answer::GS_COMMANDER_INVEN_EQUIP_ACK> Inventory::Wear(const proto::GS_COMMANDER_INVEN_EQUIP_REQ& asked) {
    Piece* const taken = Find(ObjID(asked.DetachEquip()));
    Piece* const put = Find(ObjID(asked.AttachEquip()));
    // One known ID is enough: a piece can be put on, taken off or swapped for another.
    if (!taken && !put) return std::nullopt;
    answer::GS_COMMANDER_INVEN_EQUIP_ACK answer{.AttachEquip = put ? put->id : ObjID(),
                                                .DetachEquip = taken ? taken->id : ObjID()};
    for (Piece* const piece : {taken, put}) {
        if (!piece) continue;
        // Clears the mark on the piece taken off and sets it on the other. If both IDs name the
        // same piece, it ends up worn.
        piece->isWorn = piece == put;
        answer.Equipments.push_back(piece->Slot());
    }
    return answer;
}
std::optional<answer::GS_COMMANDER_EQUIP_LOCK_ACK> Inventory::Lock(const proto::GS_COMMANDER_EQUIP_LOCK_REQ& asked) {
    Piece* const piece = Find(ObjID(asked.ItemID()));
    if (!piece) return std::nullopt;
    // A switch, so sending the same request twice restores the old state.
    piece->isLocked = !piece->isLocked;
    return answer::GS_COMMANDER_EQUIP_LOCK_ACK{.Equipments = {piece->Record()}};
}
// A piece awakens as often as COMMON_ITEM_EQUIP_AWAKEN_INFO says, and certainly once enough steel has gone into it.
std::optional<answer::GS_COMMANDER_EQUIP_AWAKEN_ACK> Inventory::Awaken(
    const proto::GS_COMMANDER_EQUIP_AWAKEN_REQ& asked) {
    // The steel for one try, the points that make the next try certain, and the chance in percent.
    struct Step {
        int steel, needed, percent;
    };
    static constexpr Step kSteps[] = {{2, 6, 50}, {3, 12, 25}, {4, 20, 10}};
    Piece* const piece = Find(ObjID(asked.ItemID()));
    if (!piece || piece->grade >= static_cast<int>(std::size(kSteps))) return std::nullopt;
    const auto row = RowOf(piece->id, piece->level);
    if (!row || row->Number("AwakenKind") == 0) return std::nullopt;
    // The grade is the index of the next step, so a piece of grade 3 has none left and was refused
    // above.
    const Step& step = kSteps[piece->grade];
    if (m_steel < step.steel) return std::nullopt;
    m_steel -= step.steel;
    // Chances add up over tries instead of being drawn. From zero, 50 percent succeeds on the
    // second try and 25 on the fourth. The sum isn't kept by piece, so a failure with one helps
    // the next try with another.
    m_luck += step.percent;
    // The points are tested before this try adds its own. In the last step, five failures bring 20
    // points, so the sixth try succeeds although the chances have reached just 60.
    const bool isAwakened = piece->points >= step.needed || m_luck >= 100;
    if (isAwakened) {
        ++piece->grade;
        piece->points = m_luck = 0;
    } else {
        // A failed try still costs its steel, which is credited to the piece up to the limit.
        piece->points = std::min(piece->points + step.steel, step.needed);
    }
    answer::GS_COMMANDER_EQUIP_AWAKEN_ACK answer{.AwakenSucceed = isAwakened, .Equipments = {piece->Record()}};
    // The stacks follow the piece in the same list, which is how the answer shows the steel that
    // is left.
    for (const auto& item : Items()) answer.Equipments.push_back(item);
    return answer;
}

}  // namespace peer
