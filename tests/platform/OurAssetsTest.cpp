// The assets that come with the client, as its first start finds them.
#include "BundleFixture.h"
#include "core/Enums.h"
#include "data/loading/QdtManager.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ERROR_CODE_INFO.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "engine/Screen.h"
#include "engine/Touch.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/MessageBoxDisplay.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUITools.h"
#include "ui/system/GUIWorkspace.h"

namespace game {
namespace {
using engine::SceneObject;

// Points the bundle fixture at the client's own assets. The folder is set before Start(), so that
// the fixture starts with these and not with files made for a test.
struct OurAssets : BundleFixture {
    OurAssets() {
        folder = engine::assetsFolder();
        Start();
    }
};

TEST_F(OurAssets, AreWholeInBothModes) {
    const auto& info = Storage::Instance().BuildInfo();
    // With an empty list the loops below would pass without loading anything.
    ASSERT_FALSE(info.m_PackName.empty());
    for (const bool bundles : {true, false}) {
        ResourcesEx::UseAssetBundle = bundles;
        for (const auto& [key, bundle] : info.m_PackName) {
            EXPECT_TRUE(ResourcesEx::Load(key)) << key;
            // Compared after each key, so that the first failure names the asset that caused the
            // complaint.
            EXPECT_EQ(Log(), std::vector<std::string>()) << key;
        }
    }
    for (const char* scene : {"scene_start", "scene_territory", "scene_empty"}) EXPECT_TRUE(engine::loadScene(scene));
    EXPECT_TRUE(ResourcesEx::GetFont("font_standard"));
}

TEST_F(OurAssets, AskTheFirstQuestion) {
    // The texts have to be loaded before the box is shown, as its title is looked up by key and
    // must read "Notice".
    QdtManager::Instance().LoadFixedFiles(true);
    ASSERT_TRUE(GUITools::CreateObjectFromPrefab<GUIScene>("@GUIROOT", "ui/_system/_uiscene"));
    engine::step();
    GUIScene* const scene = GUIScene::Instance();
    ASSERT_TRUE(scene);
    using Layer = GUIWorkspace::UICameraLayer;
    for (const Layer layer : {Layer::UICAM_Floor, Layer::UI_MainMenuGroup, Layer::UICAM_Video, Layer::UICAM_System}) {
        EXPECT_TRUE(scene->Workspace()->FindUICameraByRenderLayer(GUIWorkspace::GetRenderLayer(layer)));
    }

    engine::loadScene("scene_empty");  // the windows stay when scenes change
    scene->InitMessageControlSystem();
    // Stays 0 if the callback is never called, so the final 2 proves both that an answer came and
    // which button gave it.
    int answer = 0;
    MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), "", MessageBox::YesNo,
                     [&](const auto& given) { answer = given.result; });
    // The box gets a frame to open before it is searched for among the displays.
    engine::step();
    const auto* const box = scene->FindDisplay<MessageBoxDisplay>([](const auto& each) { return each.IsOpened(); });
    ASSERT_TRUE(box);
    EXPECT_EQ(box->lblTitle->text, "Notice");
    // The buttons are indexed from 0, while the second one gives the result 2.
    EXPECT_EQ(box->btnResults[1].lblTitle->text, "No");
    EXPECT_TRUE(engine::tap(*box->btnResults[1].button));
    EXPECT_EQ(answer, 2);
    // The tables and the message system belong to shared instances, so they are reset for the
    // tests that follow.
    scene->ResetMessageControlSystem();
    QdtManager::Instance().Reset();
}

TEST_F(OurAssets, SayWhatTheBuildIsFor) {
    EXPECT_TRUE(NBuildSettings::Instance().LoadAtResources());
    EXPECT_TRUE(NBuildSettings::Instance().usePatch);
    EXPECT_EQ(NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().GetBundleVersion(), 105);
    // Drops the settings just loaded; in the shared instance they would still be in force for
    // later tests.
    NBuildSettings::DestroyInstance();
    EXPECT_TRUE(CLIENT_ERROR_CODE_INFO::Instance().LoadFixed());
    EXPECT_TRUE(COMMON_LANGUAGE_INFO::Instance().LoadFixed());
    // Loading must not only succeed but also leave no complaint in the log.
    EXPECT_EQ(Log(), std::vector<std::string>());
}

}  // namespace
}  // namespace game
