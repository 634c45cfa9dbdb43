#include "app/StageField.h"
#include "app/StageManager.h"
#include "core/SceneChangeManager.h"
#include "events/ClientEvents.h"
#include "ui/GameFixture.h"

namespace game {
namespace {

using ChangeMode = SceneChangeManager::ChangeMode;

struct ScreenChanges : GuiFixture {
    std::string happened;
    bool mayUncover = true;

    SceneChangeManager::PARAM Told(const std::string& name) {
        return {.m_EenCB = [this, name] { happened += name + " end "; },
                .m_MiddleCB = [this, name] { happened += name + " covered "; },
                .m_ConfirmCB = [this] { return mayUncover; }};
    }
};

TEST_F(ScreenChanges, CoverCallAndUncover) {
    SceneChangeManager::PlayScreenChange(ChangeMode::Logo, Told("logo"));
    SceneChangeManager::PlayScreenChange(ChangeMode::Logo, Told("dropped"));
    step();
    EXPECT_TRUE(SceneChangeManager::IsChangeScreenOpen(ChangeMode::Logo));
    EXPECT_EQ(happened, "");
    mayUncover = false;
    pass(20);
    EXPECT_EQ(happened, "logo covered ");  // stays covered for as long as it takes
    mayUncover = true;
    pass(2);
    EXPECT_EQ(happened, "logo covered logo end ");
    EXPECT_FALSE(SceneChangeManager::IsChangeScreenDisplayOpen());
    EXPECT_TRUE(takeLog().empty());
}

TEST_F(ScreenChanges, LetANewFadeTakeThePlaceOfTheOld) {
    mayUncover = false;
    SceneChangeManager::PlayScreenFadeInOut(Told("old"));
    pass(2);
    mayUncover = true;
    auto second = Told("new");
    second.m_EenCB = [this] { SceneChangeManager::PlayScreenFadeInOut(Told("third")); };  // replaces the second fade
    SceneChangeManager::PlayScreenFadeInOut(second);
    pass(6);
    EXPECT_EQ(happened, "old covered new covered third covered third end ");
    EXPECT_FALSE(SceneChangeManager::IsFadeScreenOpen());
}

TEST_F(ScreenChanges, UncoverAtAReboot) {
    mayUncover = false;
    SceneChangeManager::PlayScreenChange(ChangeMode::Logo, Told("change"));
    SceneChangeManager::PlayScreenFadeInOut(Told("fade"));
    step();
    SceneChangeManager::Reset();
    pass(5);
    EXPECT_EQ(happened, "");
    EXPECT_FALSE(SceneChangeManager::IsChangeScreenDisplayOpen());
    SceneChangeManager::PlayScreenChange(ChangeMode::Loding);
    pass(5);
}

// `m_MiddleCB` leads to the place. The screen change mustn't enter the stage a second time, without the place.
TEST_F(GameFixture, AChangeOfTheScreenKeepsWhatItsMiddleTellsTheStage) {
    int entered = 0;
    const StageField::EnterInfomation place{.cell = {30, 40}, .onVoidPostEnter = [&] { ++entered; }};
    const auto enter = [place] { StageManager::ChangeStage(StageType::StageField, place); };
    for (const ChangeMode mode : {ChangeMode::Loding, ChangeMode::Logo}) {
        SceneChangeManager::PlayScreenChange(mode, {.m_MiddleCB = enter, .m_eTargetStage = StageType::StageField});
        pass(8);
        StageManager::ChangeStage(StageType::StageTerritory);
        pass(4);
    }
    EXPECT_EQ(entered, 2);
}

TEST_F(ScreenChanges, RememberWhatTheLoadingScreenShows) {
    SceneChangeManager::PlayScreenFadeInOut({.m_LoadingTextureKIND = 7});
    SceneChangeManager::PlayScreenFadeInOut({});
    EXPECT_EQ(SceneChangeManager::FadeParam().m_LoadingTextureKIND, 7);
}

}  // namespace
}  // namespace game
