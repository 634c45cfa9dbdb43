/*
 * Works out how strong the player is at the moment from his base, items, heroes and guild.
 * BuffsNow joins buildings, research, guild, veterans and the hot hour; BuffsInFight starts from
 * that and adds what counts in battle; HelpInFight turns the sum into help for the troops of each
 * factory. Battle power is reckoned apart from the buffs, by PowerNow, while MostPower keeps the
 * highest value in me.told.
 */
#include "peer/player/Strength.h"

#include <algorithm>
#include <initializer_list>
#include <map>
#include <utility>

#include "core/Enums.h"
#include "model/troops/HelpInFight.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_LAB.h"
#include "peer/Clock.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/Told.h"
#include "peer/base/Buildings.h"
#include "peer/base/Laboratory.h"
#include "peer/base/SecretService.h"
#include "peer/battles/Arena.h"
#include "peer/events/EventNews.h"
#include "peer/events/HotHour.h"
#include "peer/events/SeasonHall.h"
#include "peer/field/FieldMap.h"
#include "peer/guild/GuildFriends.h"
#include "peer/guild/GuildHall.h"
#include "peer/items/Boosts.h"
#include "peer/items/Inventory.h"
#include "peer/missions/Tutorials.h"
#include "peer/player/Buffs.h"
#include "peer/player/Career.h"
#include "peer/player/Power.h"
#include "peer/player/Profile.h"
#include "peer/player/Tactics.h"
#include "peer/shop/ShopAnswers.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"
#include "peer/troops/Veterans.h"

namespace peer {

using namespace game;

static constexpr int kWeakSpots = 957'010;  // what practice teaches about the raiders

std::vector<answer::INFO_LAB> LearnedForGood(Player& me) {
    // This is a copy, so the additions don't reach the boosts' own list. They have the form of
    // research at level 1, which lets BuffsNow treat them like levels of the laboratory.
    auto learned = me.boosts->Learned();
    if (Has(me, "builder")) learned.push_back({.KIND = kSecondBuilder, .LV = 1});
    if (me.tutorials->hasPractised) learned.push_back({.KIND = kWeakSpots, .LV = 1});
    return learned;
}

Buffs BuffsNow(Player& me) {
    auto research = me.laboratory->Levels(GameTimeMS(me));
    for (const auto& learned : LearnedForGood(me)) research.push_back(learned);
    // Research of the guild counts only for a member, and is asked for with the present state of
    // war.
    Buffs buffs(
        Levels(me), research,
        me.guilds->HasPlayer() ? me.friends->Research(me.map->IsAtWar()).Research : std::vector<answer::INFO_LAB>());
    buffs.Add(me.veterans->Buffs());
    // The hot hour goes by real time, whereas the laboratory above goes by game time.
    if (me.hotHour->IsOn(NowMS() / 1000)) buffs.Add(HotHour::kQuickerBuilders);
    return buffs;
}

Buffs BuffsInFight(Player& me) {
    Buffs buffs = BuffsNow(me);
    for (const auto& work : me.boosts->Work(GameTimeMS(me)))
        buffs.Add(static_cast<std::int64_t>(work.GameObjID.KIND()));
    const auto add = [&](std::string_view table, std::initializer_list<std::pair<std::string_view, std::int64_t>> row,
                         std::string_view skills) {
        // A missing row adds nothing and is no error.
        if (const auto found = SampleRowOf(table, "[TABLE]", row)) buffs.Add(found->Things(skills));
    };
    std::map<std::int64_t, std::vector<std::int64_t>> sets;  // levels of the worn pieces, by set
    for (const auto& piece : me.bag->Worn()) {
        const auto kind = static_cast<std::int64_t>(piece.ItemID.KIND());
        // This row serves the sets alone: a piece without one joins no set, but its awakened
        // skills can still count below.
        const auto row = SampleRowOf("COMMON_ITEM_EQUIP_INFO", "[TABLE]", {{"KIND", kind}, {"LV", piece.LV}});
        if (row) sets[row->Number("SetGroup")].push_back(piece.LV);
        // An awakened piece takes its skills from the other table instead of, not on top of, those
        // of its level.
        if (piece.AwakenLV > 0)
            add("COMMON_ITEM_EQUIP_AWAKEN_INFO", {{"KIND", kind}, {"AwakenLV", piece.AwakenLV}}, "Skills");
        else
            add("COMMON_ITEM_EQUIP_INFO", {{"KIND", kind}, {"LV", piece.LV}}, "Skills");
    }
    for (const auto& [set, levels] : sets) {
        // A set needs enough pieces, and the weakest decides its level: pieces of levels 10, 12
        // and 15 give the bonus of level 10.
        if (std::ssize(levels) < SampleConstant("COMMON_CONST_INFO", "EQUIPMENT_SET_GROUP_COUNT")) continue;
        add("COMMON_ITEM_EQUIP_SET_INFO", {{"KIND", set}, {"LV", std::ranges::min(levels)}}, "SetOption");
    }
    add("COMMON_VIP_INFO", {{"KIND", me.profile->Honour().LV}}, "VIP_BUFF");
    const auto post = me.guilds->HasPlayer() ? me.guilds->PostOf(me.id) : 0;
    add("COMMON_ROLE_INFO", {{"KIND", static_cast<std::int64_t>(post)}}, "BuffReward");
    if (HasSeasonPlus(me)) buffs.Add(SeasonHall::BuffsOfPlus());
    buffs.Add(me.secrets->BuffsOfWeapon(GameTimeMS(me)));
    // Each skin he has counts, not just the one he wears.
    for (const auto& skin : me.profile->Skins()) add("COMMON_CUSTOMIZING_INFO", {{"KIND", skin.KIND}}, "PassiveBuff");
    // The heroes of all squads count, whichever squad fights.
    for (const auto& squad : me.squads->All()) {
        for (const auto& hero : squad.Heroes) {
            const auto kind = static_cast<std::int64_t>(ObjID(hero.HeroID).KIND());
            const auto grade = SampleRowOf("COMMON_HERO_INFO", "[GRADE]", {{"KIND", kind}, {"GradeLV", hero.AwakenLV}});
            for (const ObjID& skill : grade ? grade->Things("Skills") : std::vector<ObjID>()) {
                const auto row = SampleRowOf("COMMON_SKILL_INFO", "[TABLE]", {{"KIND", skill.KIND()}});
                const auto levels = row ? row->Things("LinkSkills") : std::vector<ObjID>();
                // Levels start at 1, so level 3 takes levels[2]. Level 0, a level beyond the list
                // and entries that aren't buffs are passed over. A negative level becomes a huge
                // number in the cast and fails the same test.
                const auto level = static_cast<std::size_t>(skill.Value1());
                if (level < 1 || level > levels.size() || levels[level - 1].Category() != EnumCategory::Buff) continue;
                buffs.Add(static_cast<std::int64_t>(levels[level - 1].KIND()));
            }
        }
    }
    for (const auto& tactics : me.tactics->Slots()) {
        // Tactics in the slots that aren't chosen must not count.
        if (tactics.SlotNumb != me.tactics->Slot()) continue;
        for (const auto& learned : tactics.Labs)
            add("COMMON_LAB_INFO", {{"KIND", learned.KIND}, {"LV", learned.LV}}, "Skills");
    }
    return buffs;
}

FactoryLevels FactoriesNow(Player& me) {
    FactoryLevels levels;
    // The key is the kind of troops, not of the building, as in HelpInFight.
    for (const Factory& factory : kFactories) levels[factory.units] = LevelOf(me, factory.kind);
    return levels;
}

Help HelpInFight(Player& me) {
    // Gathered once for all factories, as it takes many lookups in tables.
    const Buffs buffs = BuffsInFight(me);
    Help help;
    for (const Factory& factory : kFactories) {
        const auto troops = ObjID::MakeContentID(EnumCategory::Battle, factory.units);
        help[factory.units] =
            game::HelpInFight(factory.units, [&](EnumBuffCategory what) { return buffs.Of(100, troops, what); });
    }
    return help;
}

Power PowerNow(Player& me) {
    return Power({.commanderLevel = me.career->Level(),
                  .buildings = Levels(me),
                  .lab = me.laboratory->Levels(GameTimeMS(me)),
                  .squads = me.squads->All(),
                  .reserve = me.squads->Reserve(),
                  .worn = me.bag->Worn()});
}

answer::INFO_ASSET MostPower(Player& me) {
    // Compares with the power noted in me.told, not with a new PowerNow. A record of 5000 stays at
    // a power of 4800 and rises at 5200, so it never falls here.
    me.told->mostPower = std::max(me.told->mostPower, me.told->power.All());
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::BattlePowerMax), .Value = me.told->mostPower};
}

}  // namespace peer
