/*
 * Writes a file for every table into the test folder, lets QdtManager load them frame by frame,
 * and checks its status, its progress reports and the rows. The manager, the tables and
 * Loader::BinaryLoad are shared by the whole process, so the fixture sets them up before each test
 * and resets them afterwards. The load advances while frames are stepped, which lets a test end it
 * halfway.
 */
#include "data/LocalStore.h"
#include "data/loading/Loader.h"
#include "data/loading/QdtManager.h"
#include "data/loading/TableLayout.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "engine/Application.h"
#include "engine/Test.h"
#include "tools/TableWriter.h"
#include "ui/messages/MessageBox.h"

namespace game {
namespace {

// An empty component whose runner carries the load from frame to frame.
struct Title : engine::Component {};

// Writes files for all tables, empty except for a few rows.
struct QdtManagerTest : LocalStore {
    // Taken before the constructor's body changes the flag, so the destructor can put back the
    // value from before the test.
    const bool oldBinaryLoad = Loader::BinaryLoad;
    std::vector<std::string> reports;

    QdtManagerTest() {
        for (const TableLayout* const layout : AllTables()) {
            std::string sample;
            if (layout->name == "COMMON_VIP_INFO") sample = "[TABLE]\nKIND VIP_LEVEL\n1 5";
            if (layout->name == "COMMON_TEXTLIST_INFO") sample = "[GROUP]\nGROUP_KIND FILENAME\n1 text_a\n2 text_b";
            const std::string text = WriteTableText(*layout, sample);
            const std::unique_ptr<Table> table = layout->make();
            // The binary file is written from the table that this text fills, so both forms hold
            // the same rows.
            table->LoadText(text, "");
            Write(std::string(layout->file) + ".qdt", text);
            if (layout->hasBinaryForm) Write(std::string(layout->file) + "_b.qfb", WriteTableBinary(*table));
        }
        Loader::BinaryLoad = false;
        QdtManager::Instance().Reset();
    }
    ~QdtManagerTest() override {
        QdtManager::Instance().Reset();
        Loader::BinaryLoad = oldBinaryLoad;
        MessageBox::Terminate();  // a failed load shows the player a box
        engine::reset();
    }

    // Runs one load to its end. Earlier reports and log lines are dropped first, so what a test
    // finds afterwards comes from this load.
    void LoadAll() {
        reports.clear();
        engine::takeLog();
        auto& runner = (new engine::SceneObject("title"))->add<Title>();
        const auto running =
            runner.run(QdtManager::Instance().LoadAllPatchedAsync([this](int total, int done, std::string_view label) {
                reports.push_back(std::to_string(done) + " of " + std::to_string(total) + " " + std::string(label));
            }));
        // The limit turns a load that never ends into a failed check of the status instead of a
        // test that hangs.
        for (int frame = 0; running && frame < 100'000; ++frame) engine::step();
    }
    int TableCount() const {
        return static_cast<int>(std::ranges::count(AllTables(), true, &TableLayout::isRegistered));
    }
};

TEST_F(QdtManagerTest, LoadsEveryTableFromEitherForm) {
    // The totals reported below depend on this count, so registering another table changes both.
    EXPECT_EQ(TableCount(), 219);
    for (const std::string textInAnyCase : {"client_error_code_info", "client_auto_translation_info"}) {
        // Without these two binary files the binary pass must still end in Done. The assertion
        // makes sure that each file was there under this name.
        ASSERT_TRUE(std::filesystem::remove(folder + "/qdt/client/" + textInAnyCase + "_b.qfb"));
    }
    for (const bool isBinary : {false, true}) {
        SCOPED_TRACE(isBinary);
        Loader::BinaryLoad = isBinary;
        QdtManager::Instance().Reset();
        LoadAll();
        ASSERT_EQ(QdtManager::Instance().Status(), QdtManager::LoadStatus::Done);
        const std::span<const TableLayout* const> all = AllTables();
        for (std::size_t i = 0; i < all.size(); ++i) {
            // One index serves both, since TblRepository numbers the tables in the order of
            // AllTables.
            if (all[i]->isRegistered) EXPECT_TRUE(TblRepository::Instance(i).Loaded()) << all[i]->name;
        }
        EXPECT_EQ(COMMON_VIP_INFO::Instance().GetTABLE(1)->VIP_LEVEL, 5);
        // 440 is 2 * 219 + 2: two steps for each registered table, and two for the texts, which
        // are reported first.
        EXPECT_EQ(reports.front(), "2 of 440 TEXT LOADING");
        EXPECT_EQ(reports.back(), "440 of 440 DATA PROCESS");
    }
}

TEST_F(QdtManagerTest, BringsTheTextsOfAnotherLanguageWhenThePlayersIsWithdrawn) {
    LocalData::InitializedLanguage = true;
    LocalData::Language = "GER";
    // The German text is there too, so an English answer comes from the changed language and not
    // from a missing file.
    Write("qdt/language/ger/text_a", "[Table]\nHELLO\thallo\n");
    Write("qdt/language/eng/text_a", "[Table]\nHELLO\thello\n");
    LoadAll();
    EXPECT_EQ(LocalData::Language.Value(), "ENG");
    EXPECT_EQ(Util::Text("HELLO"), "hello");
}

TEST_F(QdtManagerTest, GoesOnWithoutTablesButNotWithoutASection) {
    for (const TableLayout* const layout : AllTables()) {
        // This is the one table the load can't do without, as the end of the test shows.
        if (layout->name == "COMMON_TEXTLIST_INFO") continue;
        std::filesystem::remove(folder + "/" + std::string(layout->file) + ".qdt");
    }
    LoadAll();
    EXPECT_EQ(QdtManager::Instance().Status(), QdtManager::LoadStatus::Done);
    EXPECT_TRUE(COMMON_VIP_INFO::Instance().GetTABLE().empty());

    // A file that is there but has no [TABLE] section ends the load, while a missing file merely
    // leaves its table empty.
    Write("qdt/common/common_vip_info.qdt", "[LEVELS]\n1\n");
    LoadAll();
    EXPECT_EQ(QdtManager::Instance().Status(), QdtManager::LoadStatus::Failed);
    const auto log = engine::takeLog();
    EXPECT_TRUE(std::ranges::any_of(log, [](const std::string& line) {
        return line.find("Failed Load Qdt. EXCEPTION: COMMON_VIP_INFO") != line.npos;
    }));

    std::filesystem::remove(folder + "/qdt/language/common_textlist_info.qdt");
    LoadAll();
    EXPECT_EQ(QdtManager::Instance().Status(), QdtManager::LoadStatus::Failed);
    // The load fails before its first report, so the VIP file, which is still broken, plays no
    // part.
    EXPECT_TRUE(reports.empty());
}

TEST_F(QdtManagerTest, EndsALoadHalfwayWithAResetOrWithTheGame) {
    auto& runner = (new engine::SceneObject("title"))->add<Title>();
    // The plus turns the lambda into a plain function pointer, so that both ways to end the load
    // have one type.
    for (void (*const end)() : {+[] { QdtManager::Instance().Reset(); }, &engine::quitApplication}) {
        const auto running = runner.run(QdtManager::Instance().LoadAllPatchedAsync());
        for (int frame = 0; frame < 5; ++frame) engine::step();
        end();
        EXPECT_EQ(QdtManager::Instance().Status(), QdtManager::LoadStatus::None);
        // More frames after the end would show a load that had only been marked as stopped and
        // still runs.
        for (int frame = 0; frame < 5; ++frame) engine::step();
        EXPECT_FALSE(running);
    }
}

TEST_F(QdtManagerTest, ReplacesATableOnlyByOneThatLoads) {
    LoadAll();
    const auto* const old = COMMON_VIP_INFO::Instance().GetTABLE(1);
    std::filesystem::remove(folder + "/qdt/common/common_vip_info.qdt");
    EXPECT_FALSE(COMMON_VIP_INFO::Reload());
    // A failed reload leaves the old table in place, down to the address of its row.
    EXPECT_EQ(COMMON_VIP_INFO::Instance().GetTABLE(1), old);
    Write("qdt/common/common_vip_info.qdt",
          WriteTableText(COMMON_VIP_INFO::Instance().Layout(), "[TABLE]\nKIND VIP_LEVEL\n1 6"));
    EXPECT_TRUE(COMMON_VIP_INFO::Reload());
    EXPECT_EQ(COMMON_VIP_INFO::Instance().GetTABLE(1)->VIP_LEVEL, 6);
    // A replaced table's rows stay readable, so a pointer taken before the reload still shows the
    // old level.
    EXPECT_EQ(old->VIP_LEVEL, 5);
}

}  // namespace
}  // namespace game
