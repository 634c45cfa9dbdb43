// Tests patches that come in several packs, for several levels and languages.
#include "PatchFixture.h"
#include "core/text/Base64.h"
#include "platform/patch/FinalPatchList.h"
#include "platform/patch/ListCompressor.h"
#include "platform/patch/PackInfo.h"
#include "platform/patch/Util.h"
#include "platform/patch/WebChecks.h"

namespace game {
namespace {

// A patch site whose files the test writes.
struct PackTest : PatchFixture {
    // One step from version 1 to 2, divided into three packs. The keys are paths without the
    // leading slash, and a test may change the entries between runs, as the server looks them up
    // anew for each request.
    Files texts = WritePatch({{.from = 1, .until = 2, .files = data, .packs = 3}});
    // The paths in the order of their requests. Tests clear it before a run whose requests they
    // want to count alone.
    std::vector<std::string> asked;
    peer::WebServer own{
        {{"/", [this](auto& request, auto&) {
              const std::string path = request.target.substr(1);
              // Noted before the lookup, so that requests answered with 404 are counted, too.
              asked.push_back(path);
              const auto found = texts.find(path);
              return found == texts.end() ? peer::WebServer::Answer{404} : peer::WebServer::Answer{200, found->second};
          }}}};
    PackTest() { address = own.Url(""); }

    // Replaces the first occurrence only. If the text is not there, the assertion marks the test
    // as failed and leaves this helper, but the test itself goes on.
    void Replace(const std::string& file, const std::string& from, const std::string& to) {
        std::string& text = texts.at(file);
        ASSERT_NE(text.find(from), text.npos);
        text.replace(text.find(from), from.size(), to);
    }
    // Offers the step's pack and its list under another name, too.
    void Move(const std::string& info, const std::string& pack, const std::string& oldName, const std::string& name) {
        // Works on a copy, so the original list and pack stay on offer beside the new ones.
        std::string list = texts.at("pack_b/info/1.txt");
        // Only the name changes. The checksum and the sizes in the row stay right, because the
        // pack is copied byte for byte. One replacement is enough for a list that names its pack
        // once.
        list.replace(list.find(oldName), oldName.size(), name);
        texts[info] = list;
        texts[pack] = texts.at("pack_b/2/" + oldName);
    }
    // Counts requests and not different files: a pack that is fetched twice counts twice. The part
    // may stand anywhere in the path, so "zip" finds the packs in all folders.
    std::size_t Count(std::string_view part) const {
        return std::ranges::count_if(asked, [&](auto& path) { return path.find(part) != path.npos; });
    }
};

TEST_F(PackTest, APartThatIsInstalledIsNotInstalledAgain) {
    ASSERT_EQ(Run(), kSuccess);
    EXPECT_EQ(Installed(), data);
    EXPECT_TRUE(std::filesystem::is_empty(folder + "pack"));

    // As if the program had been killed after two of three parts.
    ASSERT_TRUE(WriteFile(folder + "PatchedVersion.0.txt", "[Local]\nPatchedVersion = 1\n"));
    // Names the step and how many of its parts are done, so only the third is left for the next
    // run.
    ASSERT_TRUE(WriteFile(folder + "InstallDivision.txt", "[Local]\nPackTitle = 1_2\nDivision = 2\n"));
    std::filesystem::remove(folder + "c.txt");  // belongs to the first part
    ASSERT_EQ(Run(), kSuccess);
    // c.txt is still missing, which proves that the first part was skipped and not unpacked again.
    EXPECT_EQ(Installed().size(), data.size() - 1);
    // Skipped parts count as done; otherwise the progress would stop short of 100.
    EXPECT_EQ(percent, 100);
}

TEST_F(PackTest, AFinalVersionThatNoStepReachesEndsInAMessage) {
    // The only step leads from 1 to 2. The version -1 lies before it, 1.5 within it and 7 beyond
    // it, so none of them is ever reached, and the run has to say so.
    for (const std::string version : {"-1", "1.5", "7"}) {
        SCOPED_TRACE(version);
        texts["pack_b/info/final.version.txt"] = "[Header]\nPatchVersion = " + version + "\n";
        EXPECT_EQ(Run(), (Outcome{ERRORLEVEL::ERR_URLFILE, "UI_FILE_PARSING_ERROR"}));
    }
}

TEST_F(PackTest, EachListMayBeSlow) {
    // Two steps with a list each, and both lists get the same fault below. Retries spent on 1.txt
    // must not be missing for 2.txt.
    texts = WritePatch({{.from = 1, .until = 2, .files = data}, {.from = 2, .until = 3, .files = data}});
    for (const char* const fault : {"stall:info/1.txt:5=5", "stall:info/2.txt:5=5"}) {
        ASSERT_TRUE(own.Faults().Add(fault));
    }
    EXPECT_EQ(Run(0.5), kSuccess);
}

TEST_F(PackTest, APacksNeighboursStay) {
    // "21_22" contains "1_2", so a cleanup that searched the names for the title of the installed
    // pack would delete this one as well.
    ASSERT_TRUE(WriteFile(folder + "pack/21_22.zip", "another step"));
    ASSERT_TRUE(WriteFile(folder + "pack/0_1.zip.part", "what a killed download left"));
    ASSERT_EQ(Run(), kSuccess);
    EXPECT_TRUE(std::filesystem::exists(folder + "pack/21_22.zip"));
    // Unfinished downloads are removed even if they belong to a step that this run doesn't take.
    EXPECT_FALSE(std::filesystem::exists(folder + "pack/0_1.zip.part"));
}

TEST_F(PackTest, BringsLanguagesAndPrepacks) {
    texts = WritePatch({{.from = 1, .until = 2, .files = data}});
    // 19 is the length of "uselangpack = false". Whatever followed it on its line now stands
    // behind the semicolon.
    texts["pack_b/info/systeminfo.txt"].replace(texts["pack_b/info/systeminfo.txt"].find("uselangpack = false"), 19,
                                                "uselangpack = true\nusePrepack = true\n;");
    // Two languages are named, but only code 3 gets a list and a pack below, so the run succeeds
    // only if it picks English.
    texts["langpack/info/langinfo.txt"] =
        "[LangInfo]\nmaxLangCode = 3\ndefaultLangCode = 0\ndefaultVersion = 1\n[langcode]\n1\tkorean\n3\tEnglish\n";
    // Languages and prepacks have final versions of their own, apart from that of the data.
    texts["langpack/info/final.version.txt"] = texts["prepack/info/final.version.txt"] = "[Header]\nPatchVersion = 2\n";
    Move("langpack/info/1(3).txt", "langpack/2/1_2(3).zip", "1_2.zip", "1_2(3).zip");
    Move("prepack/info/1.txt", "prepack/2/pre1_2.zip", "1_2.zip", "pre1_2.zip");
    EXPECT_EQ(Run(), kSuccess);
    // One pack for the data, one for the language and one prepack.
    EXPECT_EQ(Count("zip"), 3u);
    asked.clear();
    // Both packs belong to steps that are done, so the next run has to delete them without asking
    // for any pack or list again.
    const std::string leftOver[] = {folder + "pack/1_2(3).zip", folder + "prepack/pre1_2.zip"};
    for (const std::string& pack : leftOver) ASSERT_TRUE(WriteFile(pack, "installed by a run that was killed"));
    EXPECT_EQ(Run(), kSuccess);
    EXPECT_EQ(Count("zip"), 0u);
    // "/1" finds the lists of the step, such as info/1.txt, which the search for "zip" would miss.
    EXPECT_EQ(Count("/1"), 0u);
    for (const std::string& pack : leftOver) EXPECT_FALSE(IsExistFile(pack)) << pack;

    // The server has taken back a version.
    ASSERT_TRUE(WriteFile(folder + "PatchedLangVersion.3.txt", "[Local]\nLangVersion = 3\n"));
    EXPECT_EQ(Run(), kSuccess);
    // The run before asked for no pack, so this request comes from the last one: a local language
    // version of 3 above the server's 2 makes the client fetch the pack again instead of failing.
    EXPECT_EQ(Count("1_2(3).zip"), 1u);

    // Only the data is old, and there is no room for it.
    ASSERT_TRUE(WriteFile(folder + "PatchedVersion.0.txt", "[Local]\nPatchedVersion = 1\n"));
    // Without this record no part of the step counts as installed, so the whole step needs room on
    // the disk.
    std::filesystem::remove(folder + "InstallDivision.txt");
    device().freeDiskMB = 0;
    Start();
    // The client may ask with a box instead of ending the run, so waiting for the outcome alone
    // could be in vain.
    EXPECT_TRUE(waitUntil([&] { return outcome || MessageBox::Exists(); }));
    EXPECT_EQ(Box(), "ERROR_SYSTEM_CAPACITY_SHORTAGE");
}

TEST_F(PackTest, ALowerLevelFollowsTheDevicesOwn) {
    texts = WritePatch({{.from = 1, .until = 2, .files = data}});
    // The device takes the default level 1 and needs the files of level 0, too. Level 2 is allowed
    // but has no files here, so asking for it would fail.
    Replace("pack_b/info/systeminfo.txt", "maxPatchLevel = 0\ndefaultPatchLevel = 0",
            "maxPatchLevel = 2\ndefaultPatchLevel = 1");
    // The level stands in square brackets in both names: the list 1[1].txt leads to the pack
    // 1_2[1].zip.
    for (const std::string level : {"[1]", "[0]"})
        Move("pack_b/info/1" + level + ".txt", "pack_b/2/1_2" + level + ".zip", "1_2.zip", "1_2" + level + ".zip");
    EXPECT_EQ(Run(), kSuccess);
    const std::vector<std::string> lists = {"pack_b/info/1[1].txt", "pack_b/info/1[0].txt"};
    // The search finds the two paths only side by side and in this order; otherwise it returns an
    // empty range.
    EXPECT_EQ(std::ranges::search(asked, lists).size(), 2u);
    // The pack of the device's own level comes last, as its version marks the patch as complete.
    const std::vector<std::string> packs = {"pack_b/2/1_2[0].zip", "pack_b/2/1_2[1].zip"};
    EXPECT_EQ(std::ranges::search(asked, packs).size(), 2u);
    asked.clear();
    EXPECT_EQ(Run(), kSuccess);
    // Both levels count as patched now, not just the one whose pack came last.
    EXPECT_EQ(Count("zip"), 0u);
}

TEST_F(PackTest, InstallsTheListOfAllFiles) {
    Replace("pack_b/info/systeminfo.txt", "downloadpatchlist = false", "downloadpatchlist = true");
    // The line "?/data" gives the folder for the rows after it, and SW_A is the short form of
    // sword_attack. That file is listed twice, with version 3 before version 2, so simply keeping
    // the last row would give the wrong one.
    texts["pack/info/final.patchlist.zip"] = WriteZip(
        {{"final.patchlist.txt",
          "[Header]\nPatchVersion = Final\nUseListCompressor = "
          "true\n[FIELDNAMES]\nName\tVer\tSize\tOS\tCRC\tPatchLevel\n"
          "[FinalList2]\nversion.txt\t2\t5\tC\tabc\t0\n?/data\nSW_A\t3\t7\tA\tdef\t1\nSW_A\t2\t9\tAB\tghi\t1\n"}});
    EXPECT_EQ(Run(), kSuccess);
    const auto& list = QPatch::FinalPatchList::Instance();
    // The word Final in the header is read as this constant, not as a number.
    EXPECT_EQ(list.Version, QPatch::PatchFileInfo::VER_FINAL);
    ASSERT_TRUE(list.GetPatchFileInfo("Version.txt"));
    // The lookup takes a backslash for a slash, just as it ignored the capital letter in
    // Version.txt above.
    const auto* const file = list.GetPatchFileInfo("data\\sword_attack");
    ASSERT_TRUE(file);
    EXPECT_EQ(file->Version, 3);  // the newer of the two
    EXPECT_EQ(file->CRC, "def");
    EXPECT_EQ(file->PlatfromChar, 'A');
}

TEST_F(PackTest, ARunThatChecksAllRefusesAForeignListOfFiles) {
    Replace("pack_b/info/systeminfo.txt", "downloadpatchlist = false", "downloadpatchlist = true");
    texts["pack/info/final.patchlist.zip"] = WriteZip({{"final.patchlist.txt", "[Header]\n"}});
    // Announces the archive with the checksum abc, which its real MD5 can't equal.
    texts["pack_b/info/1.txt"] += "\n[patchlist]\nfinal.patchlist.zip\tabc\t1\t1\n";
    // The usual run doesn't mind the wrong checksum; the runs through PatchOnce below do.
    EXPECT_EQ(Run(), kSuccess);
    std::filesystem::remove_all(folder);

    // Starts through PatchOnce, while Start() uses PatchOnceMK2. It takes over the handler of the
    // earlier Run() with its callbacks, so it can't be the first run of a test. The old outcome
    // has to be cleared, or End() would return it at once.
    const auto runAll = [&] {
        QPatch::Launcher& launcher = QPatch::Launcher::Instance();
        outcome.reset();
        launcher.PatchOnce(folder, address, launcher.Handler());
        return End();
    };
    EXPECT_EQ(runAll(), (Outcome{ERRORLEVEL::ERR_FILEBROKEN, "[1/1] Download final.patchlist.zip...File is Broken!"}));
    texts.erase("pack_b/info/final.version.txt");
    EXPECT_EQ(runAll(), (Outcome{ERRORLEVEL::ERR_INPUTERROR, "Ready Patch Error!... Resource URL is Missing!"}));
}

TEST_F(PackTest, ReadsAListBehindItsLength) {
    const char* const packed =
        "UEsAAEJaaDkxQVkmU1kCbBUZAAAOX4AAMEAAMIIJREMKL2fcACAASIp5CHkQ9QaHlDQiaT0BGE0wTRiSyWG6QRvSOw0uEuAd"
        "MwYQNSjNqptYKu1NX7wYDDIf+ijJS0NtPUSwODdi7kinChIATYKjIA==";
    ASSERT_TRUE(WriteFile(folder + "list.zip", *FromBase64(packed)));  // the length looks like an archive's beginning
    auto& list = QPatch::FinalPatchList::Instance();
    // Judging by the first bytes or by the name alone, Load would treat this file as a zip archive
    // and fail.
    EXPECT_EQ(list.Load(folder + "list.zip").Why(), "");
    EXPECT_EQ(list.Version, 7);
    EXPECT_TRUE(list.GetPatchFileInfo("a"));
}

TEST_F(PackTest, WhatTheVerifierFindsBrokenComesAgain) {
    ASSERT_EQ(Run(), kSuccess);
    // Taken from the file as installed, so the list written next agrees with the folder until the
    // test damages something.
    const std::string md5 = *QPatch::Util::GetMD5(folder + "c.txt");
    // not-wanted.txt is listed but was never installed. The patterns below take only *.qdt from
    // its folder, and *.txt without a folder must not reach it, or the first verification would
    // fail.
    texts["pack/info/final.patchlist.txt"] =
        "[FinalList2]\n?/\nc.txt\t2\t0\tC\t" + md5 + "\t0\t-1\n?/qdt/common\na.qdt\t2\t5\tC\t" +
        *QPatch::Util::GetMD5(folder + "qdt/common/a.qdt") + "\t0\t-1\nnot-wanted.txt\t2\t5\tC\t0\t0\t-1\n";
    // A single file is fetched from the folder of its version, here 2, followed by its own path.
    texts["2/qdt/common/a.qdt"] = "first";
    auto& launcher = QPatch::Launcher::Instance();
    // Runs only the last stage of a patch, with the verifier switched on. The result arrives
    // through the callbacks of the Run() before, so one must have taken place, and the old outcome
    // must be cleared first.
    const auto verify = [&](QPatch::FileVerifierInfo::FILEVERIFIERMODE mode) {
        launcher.fileVerifierInfo = {true, mode, {"*.txt", "c.txt", "qdt/*.qdt", "qdt/common/*.qdt"}};
        outcome.reset();
        launcher.Handler().run(launcher.PatchFinish());
        return End().level;
    };
    using enum QPatch::FileVerifierInfo::FILEVERIFIERMODE;
    EXPECT_EQ(verify(FILE), ERRORLEVEL::SUCCESS);

    ASSERT_TRUE(WriteFile(folder + "qdt/common/a.qdt", "broken"));
    // The verifier only reports the file and notes it in BrokenFileList.txt; the next run does the
    // repair.
    EXPECT_EQ(verify(FILE), ERRORLEVEL::ERR_FILEVERIFY);
    const std::string list = folder + "BrokenFileList.txt";
    ASSERT_TRUE(WriteFile(list, *ReadFile(list) + "../outside.txt\t2\t5\tabc\n"));  // a path that only a forger writes
    ASSERT_EQ(Run(), kSuccess);                                                     // fetches the file alone
    // Also shows that BrokenFileList.txt is gone, as Installed() doesn't leave it out.
    EXPECT_EQ(Installed(), data);

    std::filesystem::remove(folder + "qdt/common/a.qdt");
    // A missing file counts as broken just like a changed one.
    EXPECT_EQ(verify(PACK), ERRORLEVEL::ERR_FILEVERIFY);
    asked.clear();
    ASSERT_EQ(Run(), kSuccess);  // fetches the whole step
    // All three parts come again although a single file was missing, as the mode is PACK.
    EXPECT_EQ(Count("zip"), 3u);
    EXPECT_EQ(Installed(), data);

    // A run can also end with the verification.
    Replace("pack_b/info/systeminfo.txt", "useFileVerifier = false", "useFileVerifier = true");
    // Now the server decides what is verified, not the fields that the test has set in the
    // launcher.
    texts["pack_b/info/fileverifier.txt"] =
        "[FileVerifier]\nuse = true\nmode = file\n[TargetFiles]\nqdt/common/*.qdt\n";
    ASSERT_TRUE(WriteFile(folder + "qdt/common/a.qdt", "broken"));
    // Left over from the successful Run(), the outcome would end the waiting below before the new
    // run has done anything.
    outcome.reset();
    launcher.PatchOnce(folder, address, launcher.Handler());
    EXPECT_EQ(End().level, ERRORLEVEL::ERR_FILEVERIFY);
}

TEST(PackNames, TellVersionsLevelAndLanguage) {
    using namespace QPatch::Util;
    struct Case {
        const char* name;
        float start, end;
        int level, language;
        const char* title;
    };
    // A -1 means that the name tells no level or no language, while missing versions are read as
    // 0. The number in round brackets serves as both: 1.5_1.6(2).zip has level 2 and language 2.
    // Folders, the extension and what follows the closing bracket don't belong to the title, so
    // 1.0_1.1[12],3.ZIP becomes 1.0_1.1[12].
    const Case cases[] = {
        {"pre1.0_1.5[3].zip", 1, 1.5f, 3, -1, "pre1.0_1.5[3]"},
        {"1.5_1.6(2).zip", 1.5f, 1.6f, 2, 2, "1.5_1.6(2)"},
        {"1.0_1.1[12],3.ZIP", 1, 1.1f, 12, -1, "1.0_1.1[12]"},
        {"a/1_2.zip", 1, 2, -1, -1, "1_2"},
        {"none.zip", 0, 0, -1, -1, "none"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(GetPackStartVersion(c.name), c.start);
        EXPECT_EQ(GetPackEndVersion(c.name), c.end);
        EXPECT_EQ(GetPackLevel(c.name), c.level);
        EXPECT_EQ(GetPackLangCode(c.name), c.language);
        EXPECT_EQ(GetPackTitle(c.name), c.title);
    }
}

TEST(PackNames, TellWhatInfoFilesAreFor) {
    using namespace QPatch::Util;
    EXPECT_EQ(GetInfoFileVersion("info/2.5[4].TXT"), 2.5f);
    EXPECT_EQ(GetInfoFileLevel("info/2.5[4].txt"), 4);
    EXPECT_EQ(GetInfoFileVersion("2.5(1).txt"), 2.5f);
    // Here round brackets are not read as a level, unlike in the names of packs.
    EXPECT_EQ(GetInfoFileLevel("2.5(1).txt"), -1);
    // Other info files have no version, and -1 keeps them apart from the lists of steps.
    EXPECT_EQ(GetInfoFileVersion("fileverifier.txt"), -1);
    EXPECT_EQ(QPatch::ListCompressor::Shorten("Sword_attack"), "SW_A");

    // The fields are told apart by position alone. Most numbers equal their own position counted
    // from 0, so a field read from the wrong place shows at once; the 2 at position 14 is the type
    // of the task.
    const QPatch::Status status =
        GetStatus("run\t1\t2\t3\t4\t5\t6\t7.5\tfile\t9\t10\t11\t12\t13\t2\t15\t16\t17\t18\t19\t20\t21\t22\t23");
    EXPECT_EQ(status.totalProcessedPercent, 7.5);
    EXPECT_EQ(status.taskStatus, "file");
    EXPECT_EQ(status.taskType, QPatch::TASKTYPE::DOWNLOAD);
    EXPECT_EQ(status.fullPackCount, 23);
}

TEST_F(PackTest, FoldersTellTheirVersions) {
    using namespace QPatch::Util;
    const std::string path = folder;
    std::filesystem::create_directories(path);
    // No cache list gives -1, while an empty one gives 0.
    EXPECT_EQ(GetLastVersionFromCacheList(path), -1);
    WriteFile(path + "/cachelist.txt", "");
    EXPECT_EQ(GetLastVersionFromCacheList(path), 0);
    // The lengths are given explicitly, because a plain C string would end at the first zero byte.
    const std::string record = std::string("\1a\7\0\0\0", 6) + std::string(8, '\0');
    // Two whole records with the versions 7 and 5, then the first byte of a third. Neither the
    // lower version behind it nor the torn end may change the result 7.
    WriteFile(path + "/cachelist.txt", record + std::string("\1b\5\0\0\0", 6) + std::string(8, '\0') + "\1");
    EXPECT_EQ(GetLastVersionFromCacheList(path), 7);

    // As text, "10" would come before "2"; the versions have to be sorted as numbers. The folder
    // "notes" is passed over.
    for (const char* const name : {"10", "1.5", "2", "notes"}) std::filesystem::create_directory(path + "/" + name);
    const auto versions = GetVersionDir(path);
    EXPECT_EQ(versions, (std::vector{1.5f, 2.0f, 10.0f}));
    // The version before 10 is 2, and before the first one there is 0. For 7, which has no folder,
    // the highest version is returned instead.
    EXPECT_EQ(GetPreVersion(versions, 10), 2);
    EXPECT_EQ(GetPreVersion(versions, 1.5f), 0);
    EXPECT_EQ(GetPreVersion(versions, 7), 10);
    // The start is left out and the end included: from 1.5 to 10 the steps are 2 and 10. Going
    // backwards gives none.
    EXPECT_EQ(GetEntryVers(versions, 1.5f, 10), (std::vector{2.0f, 10.0f}));
    EXPECT_EQ(GetEntryVers(versions, 10, 1.5f), std::vector<float>());

    QPatch::LocalState state{.root = path};
    // Nothing has been saved yet, which reads as -1.
    EXPECT_EQ(state.ReadLocalResourceVersion(), -1);
    EXPECT_TRUE(state.SavePatchLevel(1, {.maxPatchLevel = 3}));
    EXPECT_EQ(state.patchLevel, 3);  // a folder with all files cached takes the highest level
    // Saved for level 3, the one that state has just taken, and therefore found again by the next
    // line.
    EXPECT_TRUE(state.SavePatchedVersion(2.5f, 3));
    EXPECT_EQ(state.ReadLocalResourceVersion(), 2.5f);
}

TEST_F(PackTest, AnswersQuestionsBesideARun) {
    texts["apk/final.client.version.txt"] = "[Header]\nbundleversion = 106\n";
    texts["ipa/106/IPAMode.txt"] = "[Header]\npublicMode = False\n";
    texts["urlinfo.txt"] = "[header]\nportrait = p\nreplay = r\n";
    // No patch is started here; the handler only serves to run the coroutines that ask the server.
    auto& runner = QPatch::LauncherHandler::CreateInstance<QPatch::LauncherHandler>();
    std::vector<std::string> told;
    // A failure without a reason is noted as "?", so the comparison at the end also demands that a
    // reason is given.
    const auto fail = [&](const std::string& why) { told.push_back(why.empty() ? "?" : "failed"); };
    runner.run(QPatch::IsNeedBundlePatch(
        address, "1.0.5", [&](bool need) { told.push_back(need ? "old" : "new"); }, fail));
    // Each question waits for the answer to the one before, which fixes the order of the entries
    // in told.
    waitUntil([&] { return told.size() == 1; });
    runner.run(QPatch::CheckIPAMode(
        address, "106", [&](QPatch::IPAMode mode) { told.push_back(std::to_string(static_cast<int>(mode))); }, fail));
    waitUntil([&] { return told.size() == 2; });
    // Lacks the publicMode line, which must give mode 0 and not a failure; publicMode = False
    // gives mode 1.
    texts["ipa/107/IPAMode.txt"] = "[Header]\n";
    runner.run(QPatch::CheckIPAMode(
        address, "107", [&](QPatch::IPAMode mode) { told.push_back(std::to_string(static_cast<int>(mode))); }, fail));
    waitUntil([&] { return told.size() == 3; });
    runner.run(QPatch::LoadURLInfo(
        address, [&](const QPatch::URLInfo& info) { told.push_back(info.web); }, fail));
    waitUntil([&] { return told.size() == 4; });
    EXPECT_EQ(told, (std::vector<std::string>{"old", "1", "0", "failed"}));  // urlinfo.txt lacks an address
}

TEST(PackInfo, RefusesListsThatLackSomething) {
    struct Case {
        const char *row, *why;
    };
    // A row holds the name, the MD5, the unzipped size and the zipped size. The first column that
    // is missing or unreadable gives the reason, and a negative size is refused like a word. The
    // name must be a bare file name, so a slash or a drive letter is refused as well.
    const Case cases[] = {
        {"1_2.zip\tabc\t10\t5", ""},
        {"1_2.zip\tabc\t10", "zipSize Load Error!!!"},
        {"1_2.zip\tabc\tten\t5", "unzipSize Load Error!!!"},
        {"1_2.zip\tabc\t-1\t5", "unzipSize Load Error!!!"},
        {"1_2.zip", "MD5 Load Error!!!"},
        {"a/1_2.zip\tabc\t10\t5", "no name of a pack: a/1_2.zip"},
        {"C:1_2.zip\tabc\t10\t5", "no name of a pack: C:1_2.zip"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.row);
        // The lines around the row are complete, so the reason can only come from the row itself.
        EXPECT_EQ(QPatch::ParsePackInfo(std::string("[Info]\nUntil = 2\n[ZipFiles]\n") + c.row).Why(), c.why);
    }
    EXPECT_FALSE(QPatch::ParsePackInfo("[Info]\n"));
    EXPECT_FALSE(QPatch::ParsePackInfo(""));
}

}  // namespace
}  // namespace game
