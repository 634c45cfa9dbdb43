// What boxes and toasts say with the texts that come with the client.
#include "MessageFixture.h"
#include "core/system/File.h"
#include "data/loading/DataFile.h"
#include "data/loading/QdtManager.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/QdtText.h"
#include "data/tables/COMMON_TEXTLIST_INFO.h"
#include "engine/Application.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

// Loads the real texts of the client in place of samples. What it changes is shared with other
// tests, so the destructor undoes it.
struct ShownTexts : MessageFixture {
    ShownTexts() {
        QdtManager::Instance().LoadFixedFiles(true);
        const std::string common = "/qdt/language/eng/text_common";
        // The packed text file is copied to the same relative path in the data folder, so that it
        // is there when the registered files are loaded.
        EXPECT_TRUE(WriteFile(dataFolder() + common, *Util::GetFileStream(assetsFolder() + "/pack" + common)));
        LoadSample<COMMON_TEXTLIST_INFO>(*Util::GetFileStream(assetsFolder() + "/tables/COMMON_TEXTLIST_INFO.txt"));
        NBuildSettings::Instance().usePatch = true;
        // Registering only names the files; loading comes after it and reads what has been
        // registered.
        QdtText::RegistCommonTextFiles();
        EXPECT_TRUE(QdtText::LoadAllRegisted());
    }
    ~ShownTexts() override {
        NBuildSettings::Instance().usePatch = oldUsePatch;
        QdtManager::Instance().Reset();
    }
    // As a member with an initializer, this is set before the body of the constructor turns
    // usePatch on, and so keeps the earlier value for the destructor.
    const bool oldUsePatch = NBuildSettings::Instance().usePatch;

    // Gathers the texts of every display in the scene, so boxes and toasts need no separate
    // handling. The step comes first because a message isn't on the screen until a frame has
    // passed.
    std::vector<std::string> Shown() {
        step();
        std::vector<std::string> texts;
        for (const GUIDisplayBase* display : scene->Displays()) {
            for (const Label* label : display->object().getAll<Label>()) {
                if (!label->text.empty()) texts.push_back(label->text);
            }
        }
        return texts;
    }
};

// A key has an underscore and no small letter: "UI_FIXED_NOTIFICATION" is one, "RULES" and "all
// buttons" aren't. An empty text isn't one either.
bool LooksLikeAKey(const std::string& text) {
    return text.find('_') != text.npos && std::ranges::none_of(text, [](char letter) { return std::islower(letter); });
}

TEST_F(ShownTexts, AreNoKeys) {
    using Box = MessageBox;
    // Each entry shows one message, and the arguments vary to reach different texts, such as one
    // for each resource. The callbacks are left empty because no button is pressed.
    constexpr void (*kShown[])() = {
        [] { Box::Show("", "all buttons", Box::YesNoCancel); },
        [] { Box::Show("", "the shop's", Box::Shop); },
        [] { Box::ShowUnderConstruction(""); },
        [] { Box::ShowErrorCode(7); },
        [] { Box::ShowShutDownConfirm(); },
        [] { Box::ShowConfirmLogoutOrShutDown("logout", {}); },
        [] { Box::ShowRemoveShieldConfirm(1, true, {}); },
        [] { Box::ShowRemoveShieldConfirm(1, false, {}); },
        [] { Box::ShowRemoveShieldConfirm(2, false, {}); },
        [] { Box::ShowRemoveShieldConfirm(3, false, {}); },
        [] { Box::ShowRemoveShieldConfirm(4, false, {}); },
        [] { Box::ShowRemoveShieldConfirmForNewbieAtkEmpire(1, {}); },
        [] { Box::ShowRemoveShieldConfirmForNewbieAtkEmpire(2, {}); },
        [] { Box::ShowAttacktoAllianceConfirm({}); },
        [] { Box::ShowRaidStart({}); },
        [] { Box::ShowItemCountConfirm("", "count", "", 5, {}, true); },
        [] { Box::ShowScrollMessage("RULES", "", "rules"); },
        [] { Box::ShowGotoResourceRequirement(EnumResourcePoint::Food, {}, {}); },
        [] { Box::ShowGotoResourceRequirement(EnumResourcePoint::Oil, {}, {}); },
        [] { Box::ShowGotoResourceRequirement(EnumResourcePoint::Iron, {}, {}); },
        [] { Box::ShowGotoResourceRequirement(EnumResourcePoint::Dollar, {}, {}); },
        [] { Box::ShowGotoResourceRequirement(EnumResourcePoint::Gold, {}, {}); },
        [] { ToastMessage::ShowUnderConstruction(); },
        [] { ToastMessage::ShowErrorCode(7); },
        [] { ToastMessage::Show("done", ToastMessage::PASS_MISSION_CLEAR_TOAST); },
    };
    for (const auto show : kShown) {
        show();
        const std::vector<std::string> texts = Shown();
        // Without this check, a message that failed to appear would pass, as the loop below would
        // have nothing to look at.
        EXPECT_FALSE(texts.empty());
        for (const std::string& text : texts) EXPECT_FALSE(LooksLikeAKey(text)) << text;
        // Both kinds are removed, and a frame passes, so that the next entry doesn't find the
        // texts of this one.
        Box::RemoveAll();
        ToastMessage::RemoveAll();
        step();
    }
}

}  // namespace
}  // namespace game
