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

struct HeroObj;

struct HeroSimpleObj {
    explicit HeroSimpleObj(const HeroObj& hero);  // one of the player's own heroes
    explicit HeroSimpleObj(const proto::INFO_HERO_SIMPLE& record);

    ObjID MyObjID;
    std::int32_t Level, GradeLevel, GradePiece;
    std::int64_t BattlePower;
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
    static CommanderShowObj Own();  // the player himself, as he is now

    ObjID MyObjID;
    std::string Name;
    std::uint64_t ImageID = 0, HeroModelID = 0;  // portrait, and the hero whose picture is shown without one
    ObjID GuildID;
    std::string GuildNick, GuildName;
    std::int32_t GuildMemberRank = 0;
    std::int32_t CommanderLv = 0, HeadquarterLv = 0, HeadquarterSubLv = 0, VIP_Lv = 0;
    std::int64_t BattlePower = 0;
    std::int32_t Rank = 0;
    std::vector<HeroSimpleObj> Heroes;
    std::vector<EquipmentItemObj> Equipments;

private:
    CommanderShowObj() = default;
};

}  // namespace game
