#include "model/heroes/HeroShow.h"

#include "net/messages/Take.h"
#include "net/proto/INFO_COMMANDER.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_ITEM.h"

namespace game {

static std::vector<EquipmentItemObj> PiecesOf(const proto::List<proto::INFO_ITEM>& records) {
    std::vector<EquipmentItemObj> pieces;
    for (const auto& record : records) pieces.emplace_back(record.ItemID()).SetData(record);
    return pieces;
}
static std::vector<ObjID> SkillsOf(const proto::List<proto::INFO_OBJID>& records) {
    auto skills = Taken<std::vector<ObjID>>(records);
    std::erase_if(skills, [](const ObjID& skill) { return skill.IsEmpty(); });
    return skills;
}

HeroSimpleObj::HeroSimpleObj(const proto::INFO_HERO_SIMPLE& record)
    : MyObjID(record.HeroID()), Level(record.LV()), GradeLevel(record.AwakenLV()), GradePiece(record.AwakenPiece()) {}

HeroShowObj::HeroShowObj(const proto::INFO_HERO_SHOW& record)
    : MyObjID(record.HeroID()),
      Level(record.LV()),
      GradeLevel(record.AwakenLV()),
      GradePiece(record.AwakenPiece()),
      Equipments(PiecesOf(record.Equipments())),
      SkillEnhances(SkillsOf(record.SkillEnhances())),
      HeroRandSkills(SkillsOf(record.HeroSkills())) {}

CommanderShowObj::CommanderShowObj(const proto::INFO_COMMANDER_SHOW& record)
    : MyObjID(record.UserID()),
      Name(Taken<std::string>(record.Name())),
      ImageID(record.ImageID()),
      HeroModelID(record.HeroModelID()),
      GuildID(record.GuildID()),
      GuildNick(Taken<std::string>(record.GuildNick())),
      GuildName(Taken<std::string>(record.GuildName())),
      GuildMemberRank(record.GuildMemberRank()),
      CommanderLv(record.CommanderLv()),
      HeadquarterLv(record.HeadquarterLv()),
      HeadquarterSubLv(record.HeadquarterSubLv()),
      VIP_Lv(record.VipLv()),
      BattlePower(record.BattlePower()),
      Rank(record.CommanderRank()),
      Equipments(PiecesOf(record.Equipments())) {
    for (const auto& hero : record.HeroSimples()) Heroes.emplace_back(hero);
}

}  // namespace game
