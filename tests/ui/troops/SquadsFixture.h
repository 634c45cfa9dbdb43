// A player with three heroes at home: one leads soldiers, one vehicles, and one nobody. More soldiers are in reserve.
#pragma once
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "model/Holdings.h"
#include "model/heroes/HeroContainer.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"

namespace game {

// Loads small sample tables and then puts squads into the player's model with a
// GS_BASE_ASSET_UPDATE_NFY. The constructor loads the tables first, sets the player's base next
// and calls Own last. A test can call Own again with other leaders to change levels, states, units
// or defence slots. Squad, Hero and HeroOf build ids from the same hero number, counted from 1, so
// a test needs only that number to find either record. Healing and Healed supply the timed task
// that goes with a wounded hero.
struct SquadsFixture : GameFixture {
    static constexpr std::uint64_t kRecruit = ObjID::MakeContentID(EnumCategory::Soldier, 1);
    static constexpr std::uint64_t kVeteran = ObjID::MakeContentID(EnumCategory::Soldier, 3);
    static constexpr std::uint64_t kTank = ObjID::MakeContentID(EnumCategory::Vehicle, 1);
    // The place in the list passed to Own gives the hero's number. An ObjID in units carries both
    // the kind of unit and how many there are.
    struct Leader {
        int level = 1;
        EnumHeroState state = EnumHeroState::Usual;
        std::vector<ObjID> units = {};
        int defenceSlot = 0;
    };

    SquadsFixture() {
        LoadSample<COMMON_UNIT_SOLDIER_INFO>(R"(
            [TABLE]
            KIND  PublicInfoKIND  Tier  Properties           Requirements
            1     1               1     (CC.2034:BASE:5)     -
            3     3               3     (CC.2034:BASE:30)    -
            4     4               4     (CC.2034:BASE:40)    (Building.2:9))");
        LoadSample<COMMON_UNIT_VEHICLE_INFO>("[TABLE]\nKIND PublicInfoKIND Tier Properties\n1 5 2 (CC.2035:BASE:50)");
        LoadSample<COMMON_UNIT_PUBLIC_INFO>("[TABLE]\nKIND Name\n1 Recruit\n3 Veteran\n4 Elite\n5 Tank");
        // Each hero has a row for just one level, and the constructor's leaders have these levels:
        // 1, 9 and 5. A test that gives a leader another level needs a row for it.
        LoadSample<COMMON_HERO_INFO>(R"(
            [TABLE]
            KIND  LV  Properties
            1     1   (CP.2034:BASE:100)
            2     9   (CP.2035:BASE:100)
            3     5   (CP.2034:BASE:100)
            [DEFAULT]
            KIND  Name  UnitType
            1     Ann   Soldier
            2     Bob   Vehicle
            3     Cid   Soldier)");
        LoadSample<COMMON_CONST_INFO>("[CONST]\nSQUAD_UNIT_SLOT_LIMIT 2\n");
        User::Instance().IsleObjID = kBase;
        // A veteran costs 30 of Ann's 100, so her two leave room for one more. Bob's tank takes 50
        // of his 100.
        Own({{.units = {ObjID(kVeteran, 2)}}, {.level = 9, .units = {ObjID(kTank, 1)}}, {.level = 5}});
    }
    static void Own(const std::vector<Leader>& leaders) {
        std::vector<answer::INFO_SQUAD> squads;
        std::vector<answer::INFO_TIMEDTASK> healing;
        int number = 0;
        for (const Leader& leader : leaders) {
            ++number;
            std::vector<answer::INFO_UNIT> units;
            for (const ObjID& unit : leader.units) {
                // The id is split here: ObjID(kVeteran, 2) becomes ContentID kVeteran with Count
                // 2.
                units.push_back({.ContentID = static_cast<std::int64_t>(unit.ContentID()),
                                 .Count = static_cast<std::int32_t>(unit.Value1())});
            }
            squads.push_back({.GameObjID = Squad(number),
                              .Heroes = {{.HeroID = Hero(number),
                                          .LV = leader.level,
                                          .OperationState = static_cast<std::int32_t>(leader.state),
                                          .SquadID = number}},
                              .Units = units,
                              .DefensiveSlot = leader.defenceSlot});
            // A wounded hero gets a healing task with five of its ten hours left, so state and
            // task agree.
            if (leader.state == EnumHeroState::Wounded) healing.push_back(Healing(number, 0.5));
        }
        Receive(
            answer::GS_BASE_ASSET_UPDATE_NFY{.Squads = squads,
                                             .Units = {{.ContentID = static_cast<std::int64_t>(kVeteran), .Count = 20},
                                                       {.ContentID = static_cast<std::int64_t>(kRecruit), .Count = 4}},
                                             .TimedTask = healing});
    }
    static answer::INFO_TIMEDTASK Healing(int hero, double left) {  // left: the part of ten hours that is left
        constexpr std::int64_t kTime = 36'000'000;
        // The end is reckoned from now and the beginning from the end. With left at 0.5 the task
        // began five hours ago and ends in five; with 0 it ends now.
        const std::int64_t end = GameTimer::Now().count() + std::llrint(left * kTime);
        return {.TaskUID = hero,
                .GameObjID = Hero(hero),
                .BeginTime = end - kTime,
                .EndTime = end,
                .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Repair),
                .Count = 1};
    }
    static answer::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK Healed(int hero) {  // healed at once; the new state comes later
        return {.TimeStamp = GameTimer::Now().count(), .TimedTask = {Healing(hero, 0)}};
    }
    static ObjID Squad(int hero) { return ObjID(EnumCategory::Squad, 0, hero); }
    static ObjID Hero(int hero) { return ObjID(EnumCategory::Hero, hero); }
    // The result of GetData is dereferenced unchecked, so the hero must have come in through Own
    // before.
    static const HeroObj& HeroOf(int hero) { return *User::HeroContainer().GetData(Hero(hero)); }

    static inline const ObjID kBase{EnumCategory::IsleUser, 0, 7};
};

}  // namespace game
