/*
 * Clicks choices in the system popup and checks that each is stored and is still marked when the
 * popup opens again. A case names a row, a choice in it and the stored value that the click must
 * set, and the cases share one store but touch different settings.
 */
#include "data/LocalStore.h"
#include "data/local/LocalData.h"
#include "ui/GuiFixture.h"
#include "ui/settings/GUI_SystemPopup.h"

namespace game {
namespace {

struct SystemSettings : LocalStore, GuiPlace {
    static bool IsOn(const GUI_SystemPopup& popup, int row, std::size_t choice) {
        return popup.m_sheetSystemList->GetSheetBlockHandler<GUI_SystemPopup::Block>(row)
            ->choices[choice]
            .mark->active();
    }
};

TEST_F(SystemSettings, AreKeptAndShownAgain) {
    const struct {
        const char* name;
        int row;
        std::size_t choice;
        std::function<bool()> isStored;
    } cases[] = {
        {"sounds", 1, 0, [] { return LocalData::Sound_MuteSFX.Value(); }},
        {"quality", 2, 1, [] { return LocalData::Graphic_Quality == EnumGraphicQuality::MID; }},
        {"the main menu", 5, 0, [] { return LocalData::Fixed_UI.Value(); }},
        {"a question about gold", 6, 2, [] { return LocalData::NotUse_GoldUsePopup.Value(); }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        GUI_SystemPopup& popup = *Open<GUI_SystemPopup>();
        // Only a change of the mark is checked, so a case needn't know whether its choice begins
        // as on or off.
        const bool before = IsOn(popup, c.row, c.choice);
        popup.m_sheetSystemList->GetSheetBlockHandler<GUI_SystemPopup::Block>(c.row)->choices[c.choice].button->click();
        step();
        EXPECT_TRUE(c.isStored());
        EXPECT_NE(IsOn(popup, c.row, c.choice), before);
        popup.Close();
        // The popup has to build its marks from what was kept, since it was closed in between.
        EXPECT_NE(IsOn(*Open<GUI_SystemPopup>(), c.row, c.choice), before);
    }
    GUI_SystemPopup& popup = *Open<GUI_SystemPopup>();
    // Row 0 has a slider where the others have choices. A float holds 0.5 exactly, so the values
    // can be compared with ==.
    popup.m_sheetSystemList->GetSheetBlockHandler<GUI_SystemPopup::Block>(0)->m_prgVolume->slideTo(0.5f);
    EXPECT_EQ(LocalData::Sound_BGMVolume, 0.5f);
}

}  // namespace
}  // namespace game
