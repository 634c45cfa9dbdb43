/*
 * Checks what Util::MakeFieldObjectUIData_FieldObject tells the UI about objects on the field. The
 * fixture loads a few table rows and sets the player's ID, guild and base, against which relations
 * are judged. The test then feeds object records through serialized bytes into the field object
 * container, and asks for the UI data by ID and UI type. So each expected value combines a stored
 * record, a table row and the player's own state.
 */
#include <gtest/gtest.h>

#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"
#include "model/player/UserBaseData.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using Info = Util::FieldObjectInfoForUI;
using enum EnumCategory;

struct ShownFieldObjects : testing::Test {
    ShownFieldObjects() {
        LoadSample<COMMON_MONSTER_INFO>(R"(
            [TABLE]
            KIND  Name  Type  PortraitSpriteKey  PortraitBIGSpriteKey
            1     BEAR  2     bear               bear_big
            2     TANK  3     tank               tank_big)");
        LoadSample<COMMON_HERO_INFO>(R"(
            [DEFAULT]
            KIND  PortraitSpriteKey  RoundPortraitSpriteKey
            8     ann                ann_round)");
        LoadSample<COMMON_GUILD_BUILDING_INFO>(R"(
            [DEFAULT]
            KIND  Name   Size
            1     HEAD   3
            4     FARM   2)");
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
        User::Instance().GuildID = ObjID(Guild, 0, 50);
        // kMyBase is declared further down, but its default initializer runs before the
        // constructor's body, so it already has its value here.
        User::Instance().IsleObjID = kMyBase;
    }
    const ObjID kMyBase = ObjID(IsleUser, 0, 7), kOtherBase = ObjID(IsleUser, 0, 9);

    // Takes the way of a net message: the record becomes bytes and is read back as the nested
    // proto type that Upsert takes. The bytes are kept in a local so that they outlive the call.
    static void Describe(const answer::INFO_GAMEOBJECT& record) {
        const auto bytes = ToBytes(record);
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
    }
};

TEST_F(ShownFieldObjects, HaveNameRelationPicturesAndCamera) {
    using enum DepartureWindowCamPresetType;
    using enum EnumNameTagTarget;
    using enum Info::UIType;
    // Both bases get the same name and picture, so differences in the results come from whose base
    // it is.
    for (const ObjID& base : {kMyBase, kOtherBase}) {
        Describe({.GameObjID = base,
                  .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_USER{.Name = "Ann", .LV = 4, .ImageID = 8}});
    }
    // Kind 3 has no row in the monster table: its name falls back to the kind number, "3", and its
    // icon stays empty.
    for (const int kind : {1, 2, 3}) {
        Describe({.GameObjID = ObjID(Monster, kind, 1), .Description = answer::INFO_GAMEOBJECT_DESC_MONSTER{.LV = 2}});
    }
    for (const int kind : {1, 4}) Describe({.GameObjID = ObjID(GuildBuilding, kind, 1)});
    // The player's own base shows a fixed text key on a name tag, but its real name and the round
    // picture of hero 8 in UI_01. Guild building 1 has Size 3 and expects the GuildHQ camera;
    // building 4 with Size 2 expects Resource.
    const struct {
        const char* name;
        ObjID id;
        Info::UIType type;
        std::string shown, icon;
        EnumNameTagTarget relation;
        DepartureWindowCamPresetType camera;
        bool isPerson, isFollowed;
    } cases[] = {
        {"own base on a plate", kMyBase, UI_NameTag, "COMMON_NAME_MY_BASE", "", Me, UserBase, false, false},
        {"own base in a window", kMyBase, UI_01, "Ann", "ann_round", Me, UserBase, true, false},
        {"another's base", kOtherBase, UI_NameTag, "Ann", "", Default, UserBase, false, false},
        {"a boss", ObjID(Monster, 1, 1), UI_00, "BEAR", "bear", Enemy, BOSS, true, true},
        {"the empire", ObjID(Monster, 2, 1), UI_00, "TANK", "tank", AIUser, Empire, true, false},
        {"a monster without a row", ObjID(Monster, 3, 1), UI_00, "3", "", Enemy, Terrorist, true, false},
        {"a large guild building", ObjID(GuildBuilding, 1, 1), UI_00, "HEAD", "", Default, GuildHQ, false, false},
        {"a small guild building", ObjID(GuildBuilding, 4, 1), UI_00, "FARM", "", Default, Resource, false, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const Info info = Util::MakeFieldObjectUIData_FieldObject(c.id, c.type);
        EXPECT_TRUE(info.IsValid && info.CamTargetID == c.id);
        EXPECT_EQ(info.Name, c.shown);
        EXPECT_EQ(info.IconKey, c.icon);
        EXPECT_EQ(info.TagTarget, c.relation);
        EXPECT_EQ(info.CamPresetType, c.camera);
        EXPECT_EQ(info.IsKeyPerson, c.isPerson);
        EXPECT_EQ(info.IsCamTracing, c.isFollowed);
    }
    // Monster 1 has a table row, but no object with number 99 was put in the container. The result
    // is then invalid with an empty ID, yet keeps the UI type asked for.
    const Info unknown = Util::MakeFieldObjectUIData_FieldObject(ObjID(Monster, 1, 99), UI_01);
    EXPECT_TRUE(!unknown.IsValid && unknown.ID.IsEmpty() && unknown.eUIType == UI_01);
}

}  // namespace
}  // namespace game
