/*
 * Builds the descriptions of field objects, marches and private monsters that the interface shows.
 * For an object or a march, the public functions gather what the source tells into a Known and
 * pass it to Describe, which chooses names, pictures, relation and camera by the category of the
 * id, so info.ID must be set before that call. Private monsters skip Describe and read their own
 * table. When the source doesn't exist, the result carries nothing but the requested type.
 */
#include "model/field/FieldObjectUIData.h"

#include "core/Enums.h"
#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/CityText.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_FIELD_EXPLORE_MONSTER_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ISLE_RESOURCE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/field/FODGemMine.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskObj.h"
#include "model/field/PrivatePawnContainer.h"
#include "net/RuntimeData.h"

namespace game {

using Info = Util::FieldObjectInfoForUI;
using CamPreset = DepartureWindowCamPresetType;

std::string Util::GetSpriteToHeroPortraitRoundKey(std::uint64_t heroKind) {
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(heroKind));
    return std::string(row ? row->RoundPortraitSpriteKey : "");
}

// What the map or a march tells about an object, besides its id.
struct Known {
    // For bases and outposts this is also the hero's kind, which ShowHero looks up.
    std::uint64_t imageID = 0;
    std::int32_t level = 0;
    std::string name;
    std::int64_t guildID = 0;
    bool isAway = false;  // its owner plays on another server
};

static EnumNameTagTarget GuildRelation(std::int64_t guildID) {
    // The test for an empty guild keeps a player without one from being an ally of everybody else
    // without one.
    const bool isAlly = !User::Instance().GuildID.IsEmpty() && guildID == User::GuildDBID();
    return isAlly ? EnumNameTagTarget::Ally : EnumNameTagTarget::Default;
}
static EnumNameTagTarget PlayerRelation(const ObjID& id, const Known& known) {
    // Comes first, so playing on another server outweighs both ownership and a shared guild.
    if (known.isAway) return EnumNameTagTarget::Enemy_Away;
    if (Field::FieldObjectContainer().IsMyFieldObject(id)) return EnumNameTagTarget::Me;
    return GuildRelation(known.guildID);
}
static void ShowHero(Info& info, std::uint64_t imageID) {
    info.BigKey = Util::GetPortraitSpriteKey(EnumCategory::Hero, static_cast<std::int64_t>(imageID));
    info.IconKey = Util::GetSpriteToHeroPortraitRoundKey(imageID);
    info.IsKeyPerson = true;
}

// Takes name and pictures from a table's row. Without a row, the number of the kind is the name.
template <class Row>
static void ShowRow(Info& info, const Row* row, std::string_view Row::*big, std::string_view Row::*icon) {
    // The row's Name is a text key: Name gets the translated text and SubName the key itself. For
    // kind 1203 without a row, both are "1203" and the picture keys are empty.
    info.Name = row ? Util::Text(row->Name) : std::to_string(info.ID.KIND());
    info.SubName = row ? std::string(row->Name) : info.Name;
    // The pointers to members let each caller choose its columns, since the tables name them
    // differently.
    info.BigKey = row ? row->*big : std::string_view();
    info.IconKey = row ? row->*icon : std::string_view();
}
// Leaves Name to the caller, because cities and towers form it differently. Without a row only the
// camera is set.
static void ShowCity(Info& info, const IQDTSiegeInfo* row) {
    info.CamPresetType = CamPreset::City;
    if (!row) return;
    info.SubName = row->GetNameKey();
    info.BigKey = row->GetPortraitBIGSpriteKey();
    info.IconKey = row->GetPortraitSpriteKey();
}

static void ShowMonster(Info& info, const Known& known) {
    using Row = COMMON_MONSTER_INFO::tagTABLE;
    const auto kind = static_cast<std::int64_t>(info.ID.KIND());
    ShowRow(info, COMMON_MONSTER_INFO::Instance().GetTABLE(kind), &Row::PortraitBIGSpriteKey, &Row::PortraitSpriteKey);
    info.IsKeyPerson = true;
    info.Level = known.level;
    // These are the values for a plain monster; the switch below overrides only what differs for
    // some types.
    info.TagTarget = EnumNameTagTarget::Enemy;
    info.CamPresetType = CamPreset::Terrorist;
    switch (COMMON_MONSTER_INFO::Instance().GetMonsterType(kind)) {
        case EnumMonsterType::Elite:
        case EnumMonsterType::GuildRaid:
            info.CamPresetType = CamPreset::BOSS;
            // The camera follows this monster, so it needs the id as a target besides the preset.
            info.IsCamTracing = true;
            info.CamTracingTargetID = info.ID;
            break;
        case EnumMonsterType::Empire:
            info.TagTarget = EnumNameTagTarget::AIUser;
            info.CamPresetType = CamPreset::Empire;
            break;
        default:
            break;
    }
}

static void ShowIsle(Info& info, const Known& known) {
    info.TagTarget = PlayerRelation(info.ID, known);
    info.CamPresetType = CamPreset::UserBase;
    info.Level = known.level;
    info.Name = known.name;
    info.IsIconUseImageID = true;
    info.ImageID = known.imageID;
    // This type shows the player's hero in place of the building and is finished here. The others
    // go on to the fixed headquarters pictures.
    if (info.eUIType == Info::UIType::UI_01) return ShowHero(info, known.imageID);
    info.BigKey = CLIENT_SPRITE_INFO::FIELD_BUILDING_PORTRAIT_HEADQUARTER;
    info.IconKey = CLIENT_SPRITE_INFO::FIELD_BUILDING_PORTRAIT_ROUND_HEADQUARTER;
    // Only the name tag replaces the player's name on his own base with a general text. Other
    // types keep the name from known.
    if (info.eUIType == Info::UIType::UI_NameTag && info.ID == User::Instance().IsleObjID) {
        info.SubName = "COMMON_NAME_MY_BASE";
        info.Name = Util::Text(info.SubName);
    }
}

static void ShowOutpost(Info& info, const Known& known) {
    info.TagTarget = PlayerRelation(info.ID, known);
    info.CamPresetType = CamPreset::UserOutpost;
    // Must be set before the table is read below, as the row is found by kind and level together.
    info.Level = known.level;
    info.Name = known.name;
    if (info.eUIType == Info::UIType::UI_01) {
        info.IsIconUseImageID = true;
        info.ImageID = known.imageID;
        return ShowHero(info, known.imageID);
    }
    const auto kind = static_cast<std::int64_t>(info.ID.KIND());
    // An outpost looks different by level. Without a row for this level the picture keys stay
    // unset.
    if (const auto* const row = COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(kind, info.Level)) {
        info.BigKey = row->PortraitSpriteKey;
        info.IconKey = row->RoundPortraitSpriteKey;
    }
}

static void ShowGuildBuilding(Info& info, const Known& known) {
    constexpr int kLarge = 3;  // cells
    const auto* const row =
        COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(info.ID.KIND()));
    using Row = COMMON_GUILD_BUILDING_INFO::tagDEFAULT;
    ShowRow(info, row, &Row::SpritePortraitKey, &Row::Icon);
    info.TagTarget = GuildRelation(known.guildID);
    // A building of size 3 gets the headquarters camera, one of size 2 the resource camera, and so
    // does one without a row.
    info.CamPresetType = row && row->Size >= kLarge ? CamPreset::GuildHQ : CamPreset::Resource;
    info.Level = known.level;
}

// Fills in what depends on the object's kind. False: nothing is shown of such an object.
static bool Describe(Info& info, const Known& known) {
    // The result goes into IsValid. A category without a case, such as User, gives false and
    // leaves the rest of info as the caller filled it.
    const auto kind = static_cast<std::int64_t>(info.ID.KIND());
    switch (info.ID.Category()) {
        case EnumCategory::Monster:
            ShowMonster(info, known);
            return true;
        case EnumCategory::IsleUser:
            ShowIsle(info, known);
            return true;
        case EnumCategory::IsleOutpost:
            ShowOutpost(info, known);
            return true;
        case EnumCategory::IsleResource: {
            using Row = COMMON_ISLE_RESOURCE_INFO::tagTABLE;
            // The row depends on the level as well as the kind, so a wrong level in known also
            // changes the name and pictures.
            ShowRow(info, COMMON_ISLE_RESOURCE_INFO::Instance().GetTABLE(kind, known.level), &Row::PortraitBIGSpriteKey,
                    &Row::PortraitSpriteKey);
            info.TagTarget = EnumNameTagTarget::Enemy;
            info.CamPresetType = CamPreset::Resource;
            info.Level = known.level;
            return true;
        }
        case EnumCategory::GuildBuilding:
            ShowGuildBuilding(info, known);
            return true;
        case EnumCategory::Mine: {
            using Row = COMMON_JAM_MINE_INFO::tagTABLE;
            ShowRow(info, FIELD_CASE_JAM_MINE_INFO::GetTABLE(kind), &Row::SpritePortraitKey, &Row::Icon);
            info.TagTarget = GuildRelation(known.guildID);
            info.CamPresetType = CamPreset::Resource;
            info.Level = known.level;
            return true;
        }
        case EnumCategory::City: {
            const auto* const row = QdtManager::GetQDTCity<IQDTCity>(kind);
            ShowCity(info, row);
            // A city's level is its grade from the table, not the level in known. Without a row,
            // neither name nor level is filled in.
            if (row) info.Name = Util::TextCityGradeName(*row), info.Level = row->GetGrade();
            return true;
        }
        case EnumCategory::CityTower: {
            ShowCity(info, QdtManager::GetQDTTower<IQDTTower>(kind));
            // Uses the key that ShowCity has just put into SubName, so it has to come after that
            // call.
            info.Name = Util::Text(info.SubName);
            return true;
        }
        case EnumCategory::IsleInvaderEvent: {
            using Row = COMMON_GUILD_INVADER_EVENT_INFO::tagINVADER;
            const auto* const row = COMMON_GUILD_INVADER_EVENT_INFO::Instance().GetINVADER(kind);
            ShowRow(info, row, &Row::PortraitBIGSpriteKey, &Row::PortraitSpriteKey);
            info.IsKeyPerson = true;
            info.TagTarget = EnumNameTagTarget::Enemy;
            info.CamPresetType = CamPreset::Terrorist;
            // The table's level wins, and the one from known serves only when the row is missing.
            info.Level = row ? row->Level : known.level;
            return true;
        }
        default:
            return false;
    }
}

// Objects

static void ShowMark(Info& info, std::int64_t mark) {
    info.GuildMarkBGKey = Util::GetGuildMarkBackGroundSpriteKey(mark, Util::SpriteSize::Icon);
    info.GuildMarkIconKey = Util::GetGuildMarkSymbolSpriteKey(mark, Util::SpriteSize::Icon);
}
template <class Isle>
static void ShowOwner(Info& info, Known& known, const Isle& isle, bool withGuild) {
    // A template because bases and outposts are separate classes that both have Rank, HomeServerID
    // and GuildMark.
    info.CommanderRank = isle.Rank;
    // Set before the return below, since the relation depends on it even when no guild mark is
    // wanted.
    known.isAway = isle.HomeServerID != RuntimeData::HomeServerID;
    // Reads the nick from info, so the caller must copy it there first.
    if (!withGuild || info.GuildNick.empty()) return;
    info.ShowNameTagGuildMark = true;
    ShowMark(info, isle.GuildMark);
}

// Without withGuild the guild's marks and the role are left out, but the nick is still copied.
static Info OfObject(const Ptr<const FieldObjectData>& object, Info::UIType type, bool withGuild) {
    Info info{.eUIType = type};
    if (!object) return info;
    // Describe finds its case by this id, and the camera aims at the same object.
    info.ID = info.CamTargetID = object->MyObjID;
    info.GuildNick = object->GuildNick;
    Known known{.level = object->Level, .name = object->Name, .guildID = object->GuildID};
    // Tells the kinds apart by class, because the fields read here exist only in the derived
    // classes. Other objects need no more than the common fields already in known.
    if (const auto* const isle = dynamic_cast<const FODIsleUser*>(object.get())) {
        ShowOwner(info, known, *isle, withGuild);
        known.imageID = isle->ImageID;
        if (withGuild) info.RoleKind = isle->RoleKind;
    } else if (const auto* const outpost = dynamic_cast<const FODIsleOutpost*>(object.get())) {
        ShowOwner(info, known, *outpost, withGuild);
    } else if (const auto* const building = dynamic_cast<const FODGuildBuilding*>(object.get())) {
        // Unlike bases and outposts, a building needs a guild id for its mark, not a nick, and
        // ShowNameTagGuildMark stays as it was.
        if (withGuild && building->GuildID != 0) ShowMark(info, building->GuildMark);
    }
    info.IsValid = Describe(info, known);
    return info;
}
Info Util::MakeFieldObjectUIData_FieldObject(const ObjID& object, Info::UIType type) {
    return OfObject(Field::FieldObjectContainer().GetData(object), type, true);
}
Info Util::MakeFieldObjectUIData_GlobalFieldObject(const ObjID& object, Info::UIType type) {
    // An object that is known but not global counts as missing here, so the result stays empty.
    return OfObject(Field::FieldObjectContainer().GetGlobalObjectData(object), type, false);
}

// Marches

// An attacker is described as a player, and a target as the object that stands there.
static Known KnownOf(const FieldTaskSide& side, bool isTarget) {
    return {.imageID = side.ImageID,
            .level = isTarget ? side.ObjectLevel : side.Level,
            .name = isTarget ? side.ObjectName : side.Name,
            .guildID = side.GuildID.Value1(),
            .isAway = side.HomeServer != RuntimeData::HomeServerID};
}

Info Util::MakeFieldObjectUIData_FieldTask(const ObjID& taskID, bool defender, Info::UIType type) {
    using enum EnumDescType;
    Info info{.eUIType = type};
    const auto task = Field::FieldTaskContainer().GetData(taskID);
    if (!task) return info;
    // For the attacker of an invader event the id is replaced below, while the camera's target
    // stays the attacker.
    info.ID = info.CamTargetID = defender ? task->DefenderID : task->AttackerID;
    const FieldTaskSide& side = defender ? task->Defender : task->Attacker;
    const EnumDescType kind = task->GetTaskDescType();
    Known known;
    if (task->IsInvaderEvent() && !defender) {
        // Known stays empty here: Describe works from the owner's id, and for an invader the table
        // supplies name and level.
        info.ID = task->OwnerID;
    } else if (const bool toMonster = task->DefenderID.Category() == EnumCategory::Monster;
               defender && !task->IsInvaderEvent() && (kind == Monster || (kind == Rally && toMonster))) {
        // Covers rallies too, if their target is a monster. The side's own fields are not used, as
        // name and level come from the monster's data.
        known = {.level = task->MonsterInfo().Level, .name = Text(task->MonsterInfo().Name)};
    } else if (defender && !task->IsInvaderEvent() && kind == Resource) {
        // No guild, image or home server is passed on for a resource, so only its level and name
        // describe it.
        known = {.level = side.ObjectLevel, .name = side.ObjectName};
        info.CommanderRank = side.Rank;
    } else if (task->IsInvaderEvent() || kind == User || kind == Monster || kind == Resource || kind == Rally) {
        // Handles the attackers, and the targets not taken above. In a rally against a city, the
        // defender comes here with ObjectLevel and ObjectName, and the attacker with the player's
        // Level and Name. For the remaining kinds of task known stays empty, and Describe has only
        // the id to go by.
        known = KnownOf(side, defender);
        info.GuildNick = side.GuildNick;
        // The attacker of a monster keeps his guild's nick but gets no rank.
        if (kind != Monster) info.CommanderRank = side.Rank;
    }
    info.IsValid = Describe(info, known);
    return info;
}

// Monsters that only this player sees

Info Util::MakeFieldObjectUIData_PrivatePawn(const ObjID& pawn, Info::UIType type) {
    Info info{.eUIType = type};
    if (!User::PrivatePawnContainer().Contains(pawn)) return info;
    info.ID = pawn;
    // Set before the table is consulted, so a pawn that the container holds is valid even without
    // a row; it then has no name or level.
    info.IsValid = true;
    const auto* const row =
        pawn.Category() == EnumCategory::IsleExploreMonster
            ? COMMON_FIELD_EXPLORE_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(pawn.KIND()))
            : nullptr;
    if (row) {
        info.Name = row->Name;
        info.Level = row->Level;
        info.TagTarget = EnumNameTagTarget::Enemy;
    }
    return info;
}

}  // namespace game
