/*
 * Holds a player's experience points and hero items, and applies the rules for spending them on
 * levels, grades, skills, draws and new heroes. Heroes themselves belong to the squads and are
 * changed through pointers, which may be null for an unknown hero. Items enter through Put, which
 * can turn one kind into another, so callers should go by the kind it returns. After a change of
 * level or skill, RaiseCores must run, since cores depend on both.
 */
#include "peer/heroes/HeroCamp.h"

#include <algorithm>

#include "core/Enums.h"

namespace peer {

using namespace game;

// Gives null if the hero has no such level, which other methods use to find out where his levels
// end.
const SampleRow* HeroRow(const ObjID& hero, std::int64_t level) {
    return SampleRowOf("COMMON_HERO_INFO", "[TABLE]",
                       {{"KIND", static_cast<std::int64_t>(hero.KIND())}, {"LV", level}});
}

// A core rises as soon as its hero meets the next level's requirements: a level of the hero, or steps of his skill.
static void RaiseCores(answer::INFO_HERO& hero) {
    // A hero requirement looks at his level; a skill requirement is met by any one of his skills
    // with enough steps, whichever it is. Other categories count as unmet.
    const auto has = [&hero](const ObjID& wanted) {
        if (wanted.Category() == EnumCategory::Hero) return hero.LV >= wanted.Value1();
        const auto isThere = [&](const ObjID& skill) { return skill.Value2() >= wanted.Value1(); };
        return wanted.Category() == EnumCategory::HeroSkill && std::ranges::any_of(hero.SkillEnhances, isThere);
    };
    for (auto& core : hero.CoreInfo) {
        const auto next = [&core] {
            return SampleRowOf("COMMON_HERO_CORE_INFO", "[CORETABLE]",
                               {{"CoreType", core.Type}, {"CoreLevel", core.LV + 1}});
        };
        // One change can satisfy several core levels in a row, so this repeats until a requirement
        // fails or no further row exists. The row is looked up anew each time because `core.LV`
        // has moved.
        for (auto row = next(); row && std::ranges::all_of(row->Things("Requirements"), has); row = next()) {
            core.LV = core.LV + 1;
        }
    }
}

// The experience that the next level takes. None: there is no such level.
static std::optional<int> NextLevel(const answer::INFO_HERO* hero) {
    const auto row = hero ? HeroRow(hero->HeroID, hero->LV) : nullptr;
    // The price stands in the row of the present level; the next row only has to exist. Going from
    // 4 to 5 costs EXPMAX of level 4.
    if (!row || !HeroRow(hero->HeroID, hero->LV + 1)) return {};
    return static_cast<int>(row->Number("EXPMAX"));
}
int HeroCamp::LackOf(const answer::INFO_HERO* hero) const {
    // With a price of 100 and 60 points, 40 are lacking. A missing hero or one at his last level
    // has no price, so there is nothing to make up.
    return std::max(NextLevel(hero).value_or(0) - m_points, 0);
}
answer::GS_HERO_GROWUP_ACK HeroCamp::Grow(answer::INFO_HERO* hero) {
    answer::GS_HERO_GROWUP_ACK answer;
    // Rises by one level at most per call, whatever points remain. If it can't, the hero is left
    // out of the answer, which callers use to tell the outcome, but the points are sent either
    // way.
    if (const auto price = NextLevel(hero); price && m_points >= *price) {
        m_points -= *price;
        hero->LV = hero->LV + 1;
        RaiseCores(*hero);
        answer.Hero = {*hero};
    }
    answer.Asset = {Points()};
    return answer;
}
static const SampleRow* NextGrade(const answer::INFO_HERO* hero) {
    return hero ? SampleRowOf("COMMON_HERO_INFO", "[GRADE]",
                              {{"KIND", static_cast<std::int64_t>(ObjID(hero->HeroID).KIND())},
                               {"GradeLV", hero->AwakenLV + 1}})
                : nullptr;
}
// Raises the hero's grade by one if his pieces, helped by substitutes, cover the price. Only the
// first entry of the price is used. Without a further grade the answer comes back with no items.
answer::GS_HERO_UPGRADE_ACK HeroCamp::Raise(answer::INFO_HERO* hero) {
    answer::GS_HERO_UPGRADE_ACK answer{.RightNow = true};
    const auto grade = NextGrade(hero);
    const auto price = grade ? grade->Things("Consumptions") : std::vector<ObjID>();
    if (price.empty()) return answer;
    const int piece = static_cast<int>(price[0].KIND()), count = static_cast<int>(price[0].Value1());
    const auto others = grade->Things("CombineConsumption");  // shards that can replace missing ones
    const int substitute = others.empty() ? piece : static_cast<int>(others[0].KIND());
    // Own pieces go first: for a price of 10 with 7 held, 7 are taken and 3 substitutes are
    // needed. Without a substitute `own` is the full price, so the second check below asks for 0
    // more.
    const int own = substitute == piece ? count : std::min(count, m_items[piece]);
    if (m_items[piece] >= own && m_items[substitute] >= count - own) {
        m_items[piece] -= own;
        m_items[substitute] -= count - own;
        hero->AwakenLV = hero->AwakenLV + 1;
        answer.HeroID = hero->HeroID;
        answer.Hero = {*hero};
        const auto next = NextGrade(hero);
        // When the next grade no longer takes ShardOfDane, those left over become Shard. The flag
        // has to be set before Put is called, because Put converts only once it is set.
        if (piece == ShardOfDane && !(next && next->Things("Consumptions")[0].KIND() == ShardOfDane)) {
            m_isDaneComplete = true;
            Put(piece, std::exchange(m_items[piece], 0));
        }
    }
    answer.Item = {Item(piece), Item(substitute), Item(Shard)};
    return answer;
}
answer::INFO_ASSET HeroCamp::Points() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::CommanderOfficerExpPoint), .Value = m_points};
}

// Items

answer::INFO_ITEM HeroCamp::Item(int kind) const {
    // Uses find, so asking about a kind that was never held adds no entry.
    const auto held = m_items.find(kind);
    return {.ItemID = ObjID(EnumCategory::Item, kind, kind), .Count = held == m_items.end() ? 0 : held->second};
}
std::vector<answer::INFO_ITEM> HeroCamp::Items() const {
    std::vector<answer::INFO_ITEM> items;
    for (const auto& [kind, count] : m_items) {
        // Lookups elsewhere leave entries with a count of 0, and spent items stay as such; neither
        // belongs in the list.
        if (count > 0) items.push_back(Item(kind));
    }
    return items;
}
bool HeroCamp::Add(const ObjID& things) {
    constexpr int kKinds[] = {Shard,      LetterToCleo, ShardOfDane,  Notes,        Ticket,
                              GoldTicket, Book,         LetterToInes, LetterToEsra, LetterToFinn};
    const int kind = static_cast<int>(things.KIND());
    // False tells the caller that the things don't belong here and nothing was stored.
    if (things.Category() != EnumCategory::Item || std::ranges::count(kKinds, kind) == 0) return false;
    Put(kind, static_cast<int>(things.Value1()));
    return true;
}
int HeroCamp::Put(int kind, int count) {
    // Once `m_isDaneComplete` is set, new ShardOfDane are stored as Shard. The returned kind is
    // the one really stored, which Draw needs to show the right reward.
    if (kind == ShardOfDane && m_isDaneComplete) kind = Shard;
    m_items[kind] += count;
    return kind;
}
bool HeroCamp::Take(int kind, int count) {
    int& held = m_items[kind];
    // Refuses counts below 1 and leaves the stock untouched when there isn't enough, so callers
    // can use it as check and payment in one.
    if (count < 1 || held < count) return false;
    held -= count;
    return true;
}

// New heroes, and their skills

std::optional<answer::GS_BUILDING_PRODUCT_ASSIGN_ACK> HeroCamp::Recruit(
    const proto::GS_BUILDING_PRODUCT_ASSIGN_REQ& asked, Squads& squads) {
    // The price is what level 1 of the hero consumes, and only its first entry is taken. He must
    // not be in the squads already.
    const ObjID hero(asked.ProductID());
    const auto row = HeroRow(hero, 1);
    const auto prices = row ? row->Things("Consumptions") : std::vector<ObjID>();
    if (squads.HeroOf(ObjID(EnumCategory::Hero, hero.KIND(), hero.KIND())) || prices.empty()) return {};
    const int price = static_cast<int>(prices[0].KIND());
    // Taken after the other checks and before Welcome, so a refusal costs nothing and no hero
    // joins unpaid.
    if (!Take(price, static_cast<int>(prices[0].Value1()))) return {};
    const answer::INFO_SQUAD& squad = squads.Welcome(static_cast<int>(hero.KIND()));
    std::vector<answer::INFO_ITEM> items = squads.Arms().Pieces(squad.Heroes[0]);
    items.push_back(Item(price));
    return answer::GS_BUILDING_PRODUCT_ASSIGN_ACK{
        .BuildingID = asked.BuildingID(), .Item = items, .Heros = squad.Heroes, .Squads = {squad}};
}

std::optional<answer::GS_GACHA_PLAY_ACK> HeroCamp::Draw(const proto::GS_GACHA_PLAY_REQ& asked) {
    constexpr int kMostAtOnce = 10;
    const int ticket = asked.GachaKIND() == 1 ? Ticket : GoldTicket, count = asked.Count();
    // The upper limit is tested here, while Take turns down a count below 1.
    if (count > kMostAtOnce || !Take(ticket, count)) return {};
    answer::GS_GACHA_PLAY_ACK drawn{.GachaKIND = asked.GachaKIND(), .GachaCount = count};
    // Stores a reward and lists it under the kind that Put returned, so the client sees what was
    // really added.
    const auto get = [&](int kind, int pieces) {
        drawn.Rewards.emplace_back(EnumCategory::Item, Put(kind, pieces), pieces);
    };
    const int times = ticket == GoldTicket ? 3 : 1;  // for three times the price; see COMMON_PACKAGE_INFO
    // The outcome is fixed, not random. Draws 0, 3, 6 and 9 give Notes and the others Shard, so
    // ten with Ticket bring 20 ShardOfDane, 4 Notes and 6 Shard, and ten with GoldTicket three
    // times that, before Put converts any.
    for (int i = 0; i < count; ++i) {
        get(ShardOfDane, 2 * times);
        get(i % 3 == 0 ? Notes : Shard, times);
    }
    if (count == kMostAtOnce) {
        get(Ticket, 1);
        drawn.LuckyRewards = {drawn.Rewards.back()};
    }
    // Sent after the tickets were taken and the rewards stored, so these counts are final.
    for (const int kind : {int{Ticket}, int{GoldTicket}, int{ShardOfDane}, int{Notes}, int{Shard}}) {
        drawn.Item.push_back(Item(kind));
    }
    return drawn;
}

std::optional<answer::GS_HERO_SKILL_ENHANCE_ACK> HeroCamp::Enhance(const proto::GS_HERO_SKILL_ENHANCE_REQ& asked,
                                                                   answer::INFO_HERO* hero) {
    constexpr int kPrices[] = {3, 5, 8};  // as in COMMON_SKILL_INFO
    if (!hero) return {};
    const ObjID skill(asked.SkillID());
    auto known = std::ranges::find(hero->SkillEnhances, skill.ContentID(), &ObjID::ContentID);
    // The steps already done are kept in the skill's second value; a skill not yet listed has done
    // none. They pick the price, 3, 5 or 8, and after three steps the request is refused.
    const std::int64_t done = known == hero->SkillEnhances.end() ? 0 : known->Value2();
    if (done >= std::ssize(kPrices)) return {};
    // For the second step, at 5, a player with 2 Notes pays those and 3 Shard.
    const int price = kPrices[done], ownNotes = std::min(price, m_items[Notes]);
    if (m_items[Shard] < price - ownNotes) return {};  // shards replace missing notes
    m_items[Notes] -= ownNotes;
    m_items[Shard] -= price - ownNotes;
    // The iterator is replaced by the one from insert, since the old one is no longer valid. The
    // new entry is then overwritten with the raised step.
    if (known == hero->SkillEnhances.end()) known = hero->SkillEnhances.insert(known, skill);
    *known = skill.ModValue2(done + 1);
    RaiseCores(*hero);
    return answer::GS_HERO_SKILL_ENHANCE_ACK{.Hero = {*hero}, .Item = {Item(Notes), Item(Shard)}};
}

std::optional<answer::GS_INVEN_USE_HEROLEVELUP_ACK> HeroCamp::Teach(const proto::GS_INVEN_USE_HEROLEVELUP_REQ&,
                                                                    answer::INFO_HERO* hero) {
    constexpr int kHighest = 10;  // as in COMMON_ITEM_INFO
    // Take stands last, so no Book is spent on a missing hero or one at the limit. The level comes
    // without using experience points.
    if (!hero || hero->LV >= kHighest || !Take(Book, 1)) return {};
    hero->LV = hero->LV + 1;
    RaiseCores(*hero);
    return answer::GS_INVEN_USE_HEROLEVELUP_ACK{.Item = {Item(Book)}, .Hero = {*hero}};
}

}  // namespace peer
