// Cities of the field map, held and besieged as a test says. The player's guild is 50.
//     Stand(roma, kMine, true);  // the player's guild holds it, and it is under siege
#pragma once
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "ui/GameFixture.h"

namespace game {

struct CityFixture : GameFixture {
    CityFixture() { User::Instance().GuildID = kMine; }
    const ObjID kMine = ObjID(EnumCategory::Guild, 0, 50), kOther = ObjID(EnumCategory::Guild, 0, 60);
    const ObjID roma{EnumCategory::City, 1}, pisa{EnumCategory::City, 2}, tower{EnumCategory::CityTower, 1};

    static void Upsert(const answer::INFO_GAMEOBJECT& object) {
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(ToBytes(object)));
    }
    static void Stand(const ObjID& city, const ObjID& holder, bool isSieged, int sieges = 1) {
        const std::int64_t now = GameTimer::Now().count() / 1000;
        const auto status = isSieged ? EnumSiegeWarStatus::Run : EnumSiegeWarStatus::Wait;
        Upsert({.GameObjID = city,
                .Description = answer::INFO_GAMEOBJECT_DESC_CITY{.ScheduleStatus = static_cast<int>(status),
                                                                 .SiezeGuildID = holder,
                                                                 .SiegeWarCnt = sieges,
                                                                 .StartGameTime = now - 60,
                                                                 .EndGameTime = now + 60}});
    }
};

}  // namespace game
