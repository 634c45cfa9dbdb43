/*
 * Builds display copies of heroes and commanders, either from server records or from the player's
 * own live data. The record constructors copy field by field and send their lists through PiecesOf
 * and SkillsOf. Own gathers the same kind of commander view from the User containers, so other
 * code can show the player and strangers alike. The result is a snapshot: later changes to the
 * player don't reach it.
 */
#include "model/heroes/HeroShow.h"

#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/player/CUserBattlePower.h"
#include "model/player/UserBaseData.h"
#include "model/player/UserVIPData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_COMMANDER.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_ITEM.h"

namespace game {

static std::vector<EquipmentItemObj> PiecesOf(const proto::List<proto::INFO_ITEM>& records) {
    std::vector<EquipmentItemObj> pieces;
    // Each piece is created from its ID alone and then filled from the same record through the
    // reference that emplace_back returns.
    for (const auto& record : records) pieces.emplace_back(record.ItemID()).SetData(record);
    return pieces;
}
static std::vector<ObjID> SkillsOf(const proto::List<proto::INFO_OBJID>& records) {
    auto skills = Taken<std::vector<ObjID>>(records);
    // Empty IDs are dropped and the rest move up, so an index in the result isn't the index in the
    // record.
    std::erase_if(skills, [](const ObjID& skill) { return skill.IsEmpty(); });
    return skills;
}

HeroSimpleObj::HeroSimpleObj(const HeroObj& hero)
    : MyObjID(hero.MyObjID),
      Level(hero.Level),
      GradeLevel(hero.GradeLevel),
      GradePiece(hero.GradePiece),
      BattlePower(hero.GetBattlePowerRuntime()) {}
HeroSimpleObj::HeroSimpleObj(const proto::INFO_HERO_SIMPLE& record)
    : MyObjID(record.HeroID()), Level(record.LV()), GradeLevel(record.AwakenLV()), GradePiece(record.AwakenPiece()) {
    // The battle power is looked up by kind and level alone, so grade and piece don't change it
    // here; the constructor from HeroObj asks the hero for its runtime value instead. Without a
    // row it is 0.
    const auto* const row = COMMON_HERO_INFO::Instance().GetTABLE(static_cast<std::int64_t>(MyObjID.KIND()), Level);
    BattlePower = row ? static_cast<std::int64_t>(row->BattlePower) : 0;
}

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
CommanderShowObj CommanderShowObj::Own() {
    CommanderShowObj own;
    const auto& user = User::UserBaseData();
    own.MyObjID = User::ObjID();
    own.Name = User::UserName();
    own.ImageID = user.GetUsingPortraitID();
    own.HeroModelID = user.HeroModelID;
    own.GuildID = User::Instance().GuildID;
    own.GuildNick = MyGuild::BaseInfo().GuildNick;
    own.GuildName = MyGuild::BaseInfo().GuildName;
    own.CommanderLv = User::UserLevel();
    own.VIP_Lv = User::UserVIPData().LV;
    own.BattlePower = CUserBattlePower::GetBattlePower();
    own.Rank = user.Rank;
    // Without a headquarters both levels keep their default of 0.
    if (const auto castle = User::BuildingContainer().FindBuilding(eBuildingKind::HEAD_QUARTER)) {
        own.HeadquarterLv = castle->BuildingLevel;
        own.HeadquarterSubLv = castle->BuildingSubLevel;
    }
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        // Heroes for whom GetQDTDEFAULT finds nothing are left out.
        if (hero->GetQDTDEFAULT()) own.Heroes.emplace_back(*hero);
    }
    for (const auto& [id, worn] : User::EquipmentSlotContainer().Repository()) {
        // The slot container and the inventory share their IDs. A worn piece that the inventory
        // doesn't hold is still shown, built from its ID alone.
        const auto held = User::EquipInventoryContainer().GetData(id);
        // Both branches yield a reference to the element just added, so the lines below change the
        // piece inside own.Equipments. It holds only until the next emplace_back, which may move
        // the elements.
        EquipmentItemObj& piece = held ? own.Equipments.emplace_back(*held) : own.Equipments.emplace_back(id);
        // These come last because the slot's values take precedence: if the inventory copy says
        // level 3 and the slot level 7, the piece shows 7.
        piece.Pos = worn->Pos;
        piece.Level = worn->Level;
        piece.AwakenLv = worn->AwakenLv;
    }
    return own;
}

}  // namespace game
