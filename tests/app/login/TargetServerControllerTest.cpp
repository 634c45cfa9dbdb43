/*
 * Checks how the login finds its target server: it fetches an encrypted version record, picks the
 * entry that suits this phone and compares the build with the version wanted. Results land in
 * static members of S3URL and TargetServerController, which the tests read after FindServer has
 * run. Because that state is shared, each test sets what it depends on before it looks anything
 * up.
 */
#include "core/crypto/AESEncrypt.h"
#include "engine/Device.h"
#include "platform/login/LoginFixture.h"

namespace game {
namespace {

struct TargetServer : LoginFixture {};

TEST_F(TargetServer, IsLookedUpAnewAndTheLastRecordServesWhenNoneCanBeHad) {
    FindServer();
    ASSERT_TRUE(TargetServerController::TargetServerSet);
    EXPECT_EQ(S3URL::CurrentServer->authserver + "/", S3URL::S3URL_WEST);
    EXPECT_EQ(S3URL::GetAuthServerType(), EnumAuthServerType::Live);
    EXPECT_EQ(S3URL::MinimumClientVersion, 100);
    EXPECT_FALSE(S3URL::IsArabic());
    // The lookup above has already stored a good record, and that one keeps TargetServerSet true
    // through each of these faults.
    for (const char* fault : {"record-broken", "status:version:500", "cut:version:10"}) {
        SCOPED_TRACE(fault);
        ASSERT_TRUE(server.Faults().Add(fault));
        FindServer();
        EXPECT_TRUE(TargetServerController::TargetServerSet);
    }
    ASSERT_TRUE(server.Faults().Add("record-minimum"));
    FindServer();
    // The minimum was 100 before, so this value shows that a newly fetched record has replaced the
    // old one.
    EXPECT_EQ(S3URL::MinimumClientVersion, 1'000'000);
    // Started without waiting, to see that CurrentServer isn't empty while the lookup runs; the
    // wait below lets the routine finish before the test ends.
    scene->run(TargetServerController::LoadConfigServerInfo());
    EXPECT_TRUE(S3URL::CurrentServer) << "the patch may go on meanwhile";
    EXPECT_TRUE(waitUntil([] { return TargetServerController::IsDone; }));
}

TEST_F(TargetServer, WantsABuildThatIsNewEnough) {
    EXPECT_FALSE(TargetServerController::IsValidBundleVersion()) << "no server yet";
    // Versions are compared as numbers: as text, "1000" would sort before "105" and be refused. A
    // bundle version such as "1.5" is refused even where 1 is wanted, and so is any bundle when
    // the wanted version is empty, as in the last case.
    const struct {
        const char *bundle, *wanted;
        bool valid;
    } cases[] = {
        {"105", "105", true}, {"104", "105", false}, {"1000", "105", true}, {"1.5", "1", false}, {"105", "", false}};
    for (const auto& c : cases) {
        VersionCheckInfo info;
        info.clientversion = c.wanted;
        S3URL::CurrentServer = std::make_shared<VersionCheckInfo>(info);
        version = c.bundle;
        EXPECT_EQ(TargetServerController::IsValidBundleVersion(), c.valid) << c.bundle << " for " << c.wanted;
    }
    engine::takeLog();
}

TEST_F(TargetServer, IsTheFirstEntryThatFitsElseTheRecordItself) {
    // The defaults suit an Android phone, and each case changes one field of them, so that field
    // alone decides the outcome.
    const auto entry = [](std::string name, std::function<void(VersionCheckInfo&)> change) {
        VersionCheckInfo info;
        info.authserver = std::move(name);
        info.clientversion = "105";
        info.servertype = 6;
        info.authplatform = "all";
        change(info);
        return info;
    };
    // Stands second in the list, so it is chosen only if the first entry is passed over.
    const auto fits = entry("fits", [](auto&) {});
    // An unsuitable platform, servertype, clientversion or nationalCode makes the search go on to
    // `fits`. A different authplatform doesn't: there the record itself is used, although `fits`
    // comes next.
    const struct {
        const char* name;
        VersionCheckInfo first;
        const char* chosen;
        engine::Platform phone = engine::Platform::Android;
    } cases[] = {
        {"for Android", entry("first", [](auto& info) { info.platform = 1; }), "first"},
        {"for another phone", entry("first", [](auto& info) { info.platform = 2; }), "fits"},
        {"for this phone", entry("first", [](auto& info) { info.platform = 2; }), "first", engine::Platform::IPhone},
        {"under review", entry("first", [](auto& info) { info.servertype = 5; }), "first"},
        {"for testers", entry("first", [](auto& info) { info.servertype = 1; }), "fits"},
        {"older", entry("first", [](auto& info) { info.clientversion = "104"; }), "fits"},
        {"for one country", entry("first", [](auto& info) { info.nationalCode = 82; }), "fits"},
        {"for another login", entry("first", [](auto& info) { info.authplatform = "x"; }), "record"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Set on each pass, as the IPhone case would otherwise affect those after it.
        engine::device().platform = c.phone;
        VersionCheck check;
        check.authserver = "record";
        check.versions = {c.first, fits};
        // Answers any request with the encrypted record. The handler refers to `check`, which is
        // declared earlier and so outlives the server.
        HttpServer records([&](auto&) {
            return HttpServer::Answer{200, *AESEncrypt::Encrypt(Util::ObjectToJson(check), "tundraPk%&^~")};
        });
        S3URL::S3URL_WEST = records.url("/");
        FindServer();
        ASSERT_TRUE(TargetServerController::TargetServerSet);
        EXPECT_EQ(S3URL::CurrentServer->authserver, c.chosen);
    }
}

}  // namespace
}  // namespace game
