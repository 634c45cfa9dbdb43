/*
 * Drives the language window from a tap on a row to the request, the answer and the restart. The
 * fixture loads a small language table and text files for two languages, and its helpers step the
 * game before they read or tap rows. The test is one sequence, so each part starts in the language
 * that the part before it left.
 */
#include "core/GameFlow.h"
#include "data/TextFiles.h"
#include "data/shown/Language.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_USER.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/settings/GUI_LanguageManagementWindow.h"

namespace game {
namespace {

struct LanguageWindow : TextFiles, GameFixture {
    LanguageWindow() {
        // FRA has 0 in both use columns and gets no row. The expected order English, German,
        // KOREAN isn't that of LANGUAGE_SEQUENCE, where GER (1) comes before ENG (2).
        LoadSample<COMMON_LANGUAGE_INFO>(R"(
            [TABLE]
            KIND  LANGUAGE_SEQUENCE  LANGUAGE_NAME  LANGUAGE_USE_LIVE  LANGUAGE_USE_QA  TextKey      NUMGROUP_SIZE
            1     3                  KOR            1                  1                KOREAN       10000
            2     2                  ENG            1                  1                ENGLISH      1000
            6     1                  GER            1                  1                GERMAN       1000
            7     4                  FRA            0                  0                FRENCH       1000
        )");
        // Neither language has a text for KOREAN, so its row shows the key itself.
        WriteTexts("eng/texts", "GERMAN\tGerman\nENGLISH\tEnglish\n");
        WriteTexts("ger/texts", "GERMAN\tDeutsch\nENGLISH\tEnglisch\n");
        WriteList("1\ttexts\n");
        Load();
    }
    // The table is a singleton that outlives the fixture, so its rows must not stay for the next
    // test.
    ~LanguageWindow() override { COMMON_LANGUAGE_INFO::Instance().Free(); }
    std::string Rows() {
        step();
        std::string rows;
        const auto& sheet = Opened<GUI_LanguageManagementWindow>()->m_sheetList;
        for (const auto* const row : sheet->GetAllItemDatas<GUI_LanguageManagementWindow::ItemData>()) {
            rows += row->name + (row->isChosen ? "* " : " ");
        }
        return rows;
    }
    void Tap(int row) {
        step();
        const auto& sheet = Opened<GUI_LanguageManagementWindow>()->m_sheetList;
        sheet->GetSheetBlockHandler<GUI_LanguageManagementWindow::Block>(row)->btnLanguage->click();
        step();
    }
};

TEST_F(LanguageWindow, ChangesAllAtOnceWhenThePlayerIsSure) {
    Open<GUI_LanguageManagementWindow>();
    EXPECT_EQ(Rows(), "English* German KOREAN ");
    Tap(0);
    EXPECT_EQ(Box(), "") << "he has it";
    Tap(1);
    EXPECT_NE(Box(), "");
    Escape();
    EXPECT_EQ(Rows(), "English* German KOREAN ");
    EXPECT_TRUE(HasAskedNothing());
    Tap(1);
    Press("COMMON_UI_BUTTON_OK");
    // The names are German before the answer has come. The request carries 6, the KIND of GER.
    EXPECT_EQ(Rows(), "Deutsch* Englisch KOREAN ");
    EXPECT_EQ(Asked<proto::GS_USER_LANGUAGE_UPDATE_REQ>()->Language(), 6);
    Answer(answer::GS_USER_LANGUAGE_UPDATE_ACK{.Language = 6});
    Tap(1);
    Press("COMMON_UI_RESTART_CONFIRM");
    EXPECT_EQ(Language::Instance().GetLanguageCode(), eLANGUAGE_CODE::ENG);
    EXPECT_TRUE(Until([] { return !GameFlow::IsInGame(); })) << "the game restarts";
}

}  // namespace
}  // namespace game
