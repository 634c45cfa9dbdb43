/*
 * Checks which buffs the commander gets from his ability presets and his skins, and how the values
 * of skins are summed up. Presets and skins are loaded through the same content steps that take in
 * the player's data, after which the buff manager is asked what is active. The fixture's tables
 * tie abilities and skins to buffs 1 to 3, so a short string of kinds shows the whole result. The
 * summing test replaces two of these tables and works on a map of its own, without the buff
 * manager.
 */
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/heroes/CommanderSkinContainer.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/heroes/CustomizingHelper.h"
#include "model/loading/ContentSteps.h"
#include "net/answer/GS_USER.h"
#include "net/answer/INFO_BASE.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_BASE.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

struct OwnCommander : testing::Test {
    OwnCommander() {
        LoadSample<COMMON_LAB_INFO>(R"(
            [TABLE]
            KIND  LV  Skills
            1     1   (Buff.1)
            1     2   (Buff.2)
            2     1   (Buff.3)
        )");
        LoadSample<COMMON_CUSTOMIZING_INFO>(R"(
            [TABLE]
            KIND  CustomizingType  PassiveBuff  ActiveBuff
            1     NameSkin         (Buff.1)     (Buff.3)
            2     NameSkin         -            (Buff.2)
        )");
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
            2     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
            3     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
        )");
    }
    // Turns the answer into bytes and hands it to one content's step, so other parts of the same
    // data have no effect. The content must have a step, as the result of the search is used
    // unchecked.
    static void Load(EnumUserContents content, const answer::INFO_BASE& data) {
        const auto bytes = ToBytes(data);
        FindContentStep(content)->Load(*static_cast<const proto::INFO_BASE*>(Root(bytes)));
    }
    // Joins the sorted kinds, so "13" means buffs 1 and 3 whatever order the manager returns. It
    // stays readable as long as the kinds have one digit.
    static std::string Buffs() {
        std::string kinds;
        for (const auto* buff :
             User::CUserBuffManager().GetBuffs({.target = ObjID::MakeContentID(EnumCategory::Building, 0)})) {
            kinds += std::to_string(buff->GetKIND());
        }
        std::ranges::sort(kinds);
        return kinds;
    }
};

TEST_F(OwnCommander, HasTheAbilitiesOfTheSelectedSlotOnly) {
    const ObjID points(EnumCategory::Resource, EnumResourcePoint::CommanderGrowthAttribute, 7);
    const answer::INFO_BASE data{
        .Commander = {
            {.CurrPreset = 0,
             .Preset = {{.SlotNumb = 1, .SlotName = "attack", .Labs = {{.KIND = 1, .LV = 2}}},
                        {.SlotNumb = 7, .ConsumePoint = {points, ObjID()}, .Labs = {{.KIND = 2, .LV = 1}}}}}}};
    auto& presets = User::CommanderPresetContainer();
    Load(EnumUserContents::Commander, data);
    EXPECT_EQ(presets.SelectedSlotName(), "attack") << "0 is the first one";
    // Ability 1 is at level 2, and that level's buff stands in place of the one of level 1, so the
    // result isn't "12".
    EXPECT_EQ(Buffs(), "2");
    presets.SelectPresetSlot(7);
    EXPECT_EQ(Buffs(), "3");
    EXPECT_EQ(presets.GetSlotConsumePoint(7, EnumResourcePoint::CommanderGrowthAttribute), 7);
    // There is no slot 8 in the data, so the selection stays at 7.
    presets.SelectPresetSlot(8);
    EXPECT_EQ(presets.SelectedSlotNo(), 7);
    // Clearing a slot that isn't selected leaves the active buff alone, while clearing the
    // selected one below takes it away.
    presets.ClearPresetSlot(1);
    EXPECT_EQ(presets.GetLevel(1, 1), 0);
    EXPECT_EQ(Buffs(), "3");
    presets.ClearPresetSlot(7);
    EXPECT_EQ(Buffs(), "");
    Load(EnumUserContents::Commander, data);
    EXPECT_EQ(Buffs(), "2") << "as the server tells it, after a reconnect too";
}

TEST_F(OwnCommander, OwnsSkinsAndWearsOneOfEachType) {
    Load(EnumUserContents::Customizing, {.Customizing = {{.KIND = 1}, {.KIND = 2}}});
    auto& owned = User::CustomizingContainer();
    EXPECT_EQ(owned.FindCustomizings(EnumCustomizingType::NameSkin).size(), 2u);
    // Skin 2 has no passive buff and is left out, although it is owned.
    EXPECT_EQ(owned.GetPassiveBuffSkinList(), (std::vector<std::int64_t>{1}));
    EXPECT_EQ(Buffs(), "1");

    // Wearing replaces the skin of that type. Its active buff changes from 3 to 2, while passive
    // buff 1 remains because it comes from owning skin 1.
    const auto wear = [](int kind) {
        const auto type = static_cast<std::int16_t>(EnumCustomizingType::NameSkin);
        Load(EnumUserContents::CommanderSkin, {.CommanderSkin = {{.SkinType = type, .KIND = kind}}});
        return User::CommanderSkinContainer().FindSkinKIND(EnumCustomizingType::NameSkin);
    };
    EXPECT_EQ(wear(1), 1);
    EXPECT_EQ(Buffs(), "13");
    EXPECT_EQ(wear(2), 2);
    EXPECT_EQ(Buffs(), "12");

    // Skin 1 loses its passive buff on removal, but the worn skin 2 keeps its active one until it
    // is removed itself.
    Load(EnumUserContents::Customizing, {.Customizing = {{.KIND = 1, .RemoveFlag = true}, {.KIND = 2}}});
    EXPECT_FALSE(owned.IsUsable(1));
    EXPECT_EQ(Buffs(), "2");
    Receive(answer::GS_USER_CUSTOMIZING_CHANGE_NFY{.Customizing = {{.KIND = 2, .RemoveFlag = true}}});
    EXPECT_EQ(Buffs(), "") << "its time is up";
}

TEST_F(OwnCommander, SumsUpTheBuffsOfHisSkins) {
    LoadSample<COMMON_CUSTOMIZING_INFO>(R"(
        [TABLE]
        KIND  CustomizingType  PassiveBuff
        1     NameSkin         (Buff.1)
        2     NameSkin         (Buff.2),(Buff.4)
        3     NameSkin         (Buff.99)
    )");
    LoadSample<COMMON_BUFF_INFO>(R"(
        [TABLE]
        KIND  Type     Recipient  BuffTarget  Properties
        1     Passive  Own        (Building)  (TimeUpgrade.101:MUL:10)
        2     Passive  Own        (Building)  (TimeUpgrade.101:MUL:25),(TimeUpgrade.101:ADD:7),(Defense:ADD:3)
        4     Passive  Own        (Building)  (Defense:ADD:4)
    )");
    CustomizingBuffs sums;
    EXPECT_TRUE(Util::InsertBuffInfo(sums, 1));
    EXPECT_TRUE(Util::InsertBuffInfo(sums, 2));
    // Skin 3 names buff 99, which has no row, and 4 is the kind of a buff but not of a skin. Both
    // are refused and leave the sums as they were.
    EXPECT_FALSE(Util::InsertBuffInfo(sums, 3));
    EXPECT_FALSE(Util::InsertBuffInfo(sums, 4));
    const auto& times = sums[{EnumBuffCategory::TimeUpgrade, EnumBuffRecipient::Own}];
    const auto& defense = sums[{EnumBuffCategory::Defense, EnumBuffRecipient::Own}];
    // Only the MUL values are added, 10 + 25 = 35. The ADD of 7 is in the list of three but not in
    // the total. Defense gets 3 from buff 2 and 4 from buff 4.
    EXPECT_EQ(times.nTotalBuffValue, 35);
    EXPECT_EQ(times.GetActiveBuff().size(), 3u);
    EXPECT_EQ(defense.nTotalBuffValue, 7);
    EXPECT_TRUE(Util::DeleteBuffInfo(sums, 2));
    EXPECT_TRUE(Util::DeleteBuffInfo(sums, 2)) << "but it no longer counts";
    EXPECT_EQ(times.nTotalBuffValue, 10);
    EXPECT_EQ(defense.nTotalBuffValue, 0);
}

}  // namespace
}  // namespace game
