// Heroes and commanders of any player, as the server shows them on request.
#pragma once
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "model/items/EquipInventoryContainer.h"

namespace game {
namespace proto {
struct INFO_COMMANDER_SHOW;
struct INFO_HERO_SHOW;
struct INFO_HERO_SIMPLE;
}  // namespace proto

struct HeroSimpleObj {
    explicit HeroSimpleObj(const proto::INFO_HERO_SIMPLE& record);

    ObjID MyObjID;
    std::int32_t Level, GradeLevel, GradePiece;
};

struct HeroShowObj {
    explicit HeroShowObj(const proto::INFO_HERO_SHOW& record);

    ObjID MyObjID;
    std::int32_t Level, GradeLevel, GradePiece;
    std::vector<EquipmentItemObj> Equipments;
    std::vector<ObjID> SkillEnhances, HeroRandSkills;
};

struct CommanderShowObj {
    explicit CommanderShowObj(const proto::INFO_COMMANDER_SHOW& record);

    ObjID MyObjID;
    std::string Name;
    std::uint64_t ImageID, HeroModelID;  // a portrait of his own, and the hero whose picture he has else
    ObjID GuildID;
    std::string GuildNick, GuildName;
    std::int32_t GuildMemberRank;
    std::int32_t CommanderLv, HeadquarterLv, HeadquarterSubLv, VIP_Lv;
    std::int64_t BattlePower;
    std::int32_t Rank;
    std::vector<HeroSimpleObj> Heroes;
    std::vector<EquipmentItemObj> Equipments;
};

}  // namespace game
