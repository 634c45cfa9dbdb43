// The heroes who help in the sniper mode and at the machine gun.
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_SKILL_INFO.h"
#include "data/tables/COMMON_SNIPERMODE.h"
#include "model/Holdings.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"
#include "ui/modes/GUI_NanoInfoPopup.h"
#include "ui/tooltips/GUI_SkillToolTip.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"

namespace game {
namespace {

// Hero 5 is the helper of both modes. His skills lead through [TABLE] of the skills to the buffs,
// and the tests follow that chain: the first two end in sniper buffs, the third in one for the
// machine gun.
struct ModeHero : MessageFixture {
    ModeHero() {
        LoadSample<COMMON_SNIPERMODE>("[CONST]\nBUFF_HERO_KIND 5");
        LoadSample<COMMON_MACHINEGUNMODE>(R"(
            [CONST]
            MACINEGUN_BUFF_HERO  5
            [MODETABLE]
            KIND  TimeLimit
            1     60
            [WEAPONTABLE]
            KIND  Damage
            1     10
        )");
        LoadSample<COMMON_HERO_INFO>(R"(
            [DEFAULT]
            KIND  Name
            5     HUNTER
            [GRADE]
            KIND  GradeLV  GradePiece  Skills
            5     2        0           (HeroSkill.1:2),(HeroSkill.2:1),(HeroSkill.3:1)
        )");
        // These rows and the sprite below serve the popup, whose stars are read back as the
        // sprite's name.
        LoadSample<COMMON_HERO_GRADE_INFO>(
            "[CONST]\nDEFAULT_GRADE_LEVEL 5\nMAX_PIECE_COUNT 0\n[STARUI]\nKIND NormalBigStarSprite\n0 STAR");
        LoadSample<CLIENT_SPRITE_INFO>("[SPRITE]\nSpriteKey SpriteName\nSTAR star");
        // The number after the colon in a hero's skill picks the entry of LinkSkills:
        // HeroSkill.1:2 leads to Buff.2, not to Buff.1.
        LoadSample<COMMON_SKILL_INFO>(R"(
            [TABLE]
            KIND  SkillType    LinkSkills
            1     PassiveBuff  (Buff.1),(Buff.2)
            2     PassiveBuff  (Buff.3)
            3     PassiveBuff  (Buff.4)
        )");
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Name   Type     Recipient  BuffTarget   Properties
            1     NEAR   Passive  Own        (Commander)  (SniperSightVolume.0:ADD:1)
            2     NEAR   Passive  Own        (Commander)  (SniperSightVolume.0:ADD:2)
            3     CALM   Passive  Own        (Commander)  (SniperBreathVolume.0:MUL:5000)
            4     POWER  Passive  Own        (Commander)  (NanoPower.0:MUL:5000)
        )");
    }
    // Lets the hero arrive as an update from the server. AwakenLV 2 has to match GradeLV 2 in
    // [GRADE], the row that names his skills.
    static void Join() {
        Receive(answer::GS_BASE_ASSET_UPDATE_NFY{
            .Heroes = {{.HeroID = ObjID(EnumCategory::Hero, 5, 1), .LV = 1, .AwakenLV = 2}}});
    }
};

TEST_F(ModeHero, HoldsTheRifleStillerAndSeesFarther) {
    // Being named in the tables isn't enough; he helps once the player owns him.
    EXPECT_EQ(SniperViewManager::ScopeBuff(), 0);
    Join();
    // 2 comes from Buff.2 alone. Buff.1 belongs to the lower level of the same skill and isn't
    // added, which would make 3.
    EXPECT_EQ(SniperViewManager::ScopeBuff(), 2);
    EXPECT_FLOAT_EQ(SniperViewManager::BreathBuff(), 0.5f);
}

TEST_F(ModeHero, MakesTheGunStronger) {
    Join();
    MachineGunViewManager::InitMachiGunView(1);
    for (int i = 0; i < 50 && !MachineGunViewManager::IsPlaying(); ++i) step(0.1);
    // The weapon's damage of 10 grows by 5000 ten-thousandths, that is by half, to 15.
    EXPECT_EQ(MachineGunViewManager::ShotDamage(), 15);
    // ModeHero has no destructor that ends a match, so the test does it.
    MachineGunViewManager::ResetMachineGunMode();
}

TEST_F(ModeHero, IsExplainedBeforeAMatch) {
    Join();
    Build(eBuildingKind::MACHINEGUNMODE, 1);
    Open<GUI_NanoInfoPopup>();
    step();
    EXPECT_EQ(Opened<GUI_NanoInfoPopup>()->stars.Text(), "star star+");
    UISheet& skills = *Opened<GUI_NanoInfoPopup>()->m_sheet_Skill;
    // He has three skills, but the two that help the sniper aren't listed here.
    ASSERT_EQ(skills.ItemCount(), 1);
    EXPECT_TRUE(tap(*skills.GetSheetBlockHandler<GUI_NanoInfoPopup::RewardBlock>(0)));
    EXPECT_TRUE(Opened<GUI_SkillToolTip>());
}

}  // namespace
}  // namespace game
