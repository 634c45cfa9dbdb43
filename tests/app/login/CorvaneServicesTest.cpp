/*
 * Runs the platform's web services against the local test server, with the gateway's URL pointed
 * at it, and provokes failures through the server's list of faults. It covers finding the phone's
 * country, retrying a service that gives an error, the notices about an account that is being
 * closed, and reading a customer's grades from the user plugin's JSON. Routines and jobs need time
 * to finish, so their results are awaited, whereas the grades are read at once.
 */
#include "core/text/Text.h"
#include "engine/Plugin.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "net/answer/INFO_USER.h"
#include "net/messages/Protocol.h"
#include "net/proto/INFO_USER.h"
#include "platform/login/AccountJobs.h"
#include "platform/login/LoginFixture.h"
#include "platform/sdk/ZQCorvaneSettings.h"

namespace game {
namespace {

struct CorvaneServices : LoginFixture {
    CorvaneServices() {
        FindServer();
        NBuildSettings::Instance().GetApplier<BS_Corvane>().gatewayURL = server.Url("/platform");
    }
    // The country settings are static and outlast the test, so they get their usual values back.
    ~CorvaneServices() override {
        NBuildSettings::Instance().GetApplier<BS_Corvane>().gatewayURL.clear();
        ZQCorvaneSettings::MCC = "450";
        ZQCorvaneSettings::CountryCode = "KR";
    }
    // Starts the routine on the scene and waits until its handle no longer counts as running; a
    // routine that never ends fails the expectation.
    void Finish(Routine routine) {
        const RoutineHandle running = scene->run(std::move(routine));
        EXPECT_TRUE(waitUntil([&] { return !running; }));
    }
};

TEST_F(CorvaneServices, FindTheCountryByThePhoneOrElseByTheWeb) {
    const struct {
        const char *name, *phone, *fault, *mcc, *country;
    } cases[] = {
        {"the phone knows", "310", "delay:/none:0", "310", "JP"},
        {"no SIM card", "", "delay:/none:0", "440", "JP"},
        {"no list of countries", "0", "status:/codes/mcc:500", "250", "RU"},
        {"no country", "0", "status:/code/country:500", "250", "RU"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Values that neither the phone nor the web returns, so a failed lookup shows by leaving
        // them: "0" from the phone counts as no code, and an error from either service keeps 250
        // and RU.
        ZQCorvaneSettings::MCC = "250";
        ZQCorvaneSettings::CountryCode = "RU";
        server.Faults().Clear();
        ASSERT_TRUE(server.Faults().Add(c.fault));
        setPlugin("CommonPlugin", {{"GetDeviceMCC", [&](auto&) { return PluginValue(c.phone); }}});
        Finish(CorvaneLoginManager::CheckMCC());
        EXPECT_EQ(ZQCorvaneSettings::MCC, c.mcc);
        EXPECT_EQ(ZQCorvaneSettings::CountryCode, c.country);
    }
}

TEST_F(CorvaneServices, LetThePlayerTryAgainWhileThePlatformIsSilent) {
    // The error is given twice, so the box must come up twice, and after the second retry the
    // routine gets through.
    ASSERT_TRUE(server.Faults().Add("platform-error:RequestCorvaneServiceURL:-1=2"));
    const RoutineHandle asking = scene->run(CorvaneLoginManager::InitCorvaneServiceURL());
    for (int tries = 0; tries < 2; ++tries) {
        EXPECT_TRUE(waitUntil([&] { return Box() == "UI_CONFIRM_ERROR_NETWORK_CONNECTION(2001)"; }));
        Press("UI_ACCESS_ERROR_RETRY_BUTTON");
    }
    EXPECT_TRUE(waitUntil([&] { return !asking; }));
}

TEST_F(CorvaneServices, TellHowTheEndOfAnAccountStands) {
    SingleJobManager::Instance().Execute<AuthLeaveCountJob>();
    EXPECT_TRUE(waitUntil([&] { return Box() == "COMMON_CONNECT_WITHDRAW_NOTICE"; }));
    Press("UI_COMMON_CONFIRM_CANCEL");
    SingleJobManager::Instance().Execute<AuthLeaveReturnGameJob>();
    EXPECT_TRUE(waitUntil([&] { return Box() == "COMMON_CONNECT_WITHDRAW_CANCEL_RECONNECT"; }));
    MessageBox::RemoveAll();
    // The same job as before, but with result 5008 from the server, which turns the return down
    // and brings another notice.
    ASSERT_TRUE(server.Faults().Add("account-result:/returngame:5008"));
    SingleJobManager::Instance().Execute<AuthLeaveReturnGameJob>();
    EXPECT_TRUE(waitUntil([&] { return Box() == "COMMON_CONNECT_WITHDRAW_DENY_NOTICE"; }));
}

TEST_F(CorvaneServices, KnowHowGoodACustomerThePlayerIs) {
    // Builds the user's JSON from a list of grade objects and a comma-separated list of codes, and
    // lets the plugin return it.
    const auto gradesOf = [](const std::string& grades, const std::string& codes, const char* hasInfo = "0") {
        std::string user = R"({"user_info": {"join_date": 0, "quit_date": 0, "blocked_date": 0}, "user_grades": [)";
        for (const std::string_view code : Split(codes, ','))
            user += R"({"grade_code": ")" + std::string(code) + R"("},)";
        // Each code leaves a trailing comma, and the last one is turned into the closing bracket;
        // this relies on at least one code having been added.
        user.back() = ']';
        user += R"(, "grade": {"last_info_reg_date": 0, "has_info": )" + std::string(hasInfo) + R"(, "infos": [)" +
                grades + "]}}";
        setPlugin("UserPlugin", {{"GetCorvaneLocalUser", [user](auto&) { return PluginValue(user); }}});
    };
    // The player's ID, 7, picks his entry among the grades by its character_id.
    const auto bytes = ToBytes(answer::INFO_USER{.UserID = 7});
    User::UserBaseData().SetData(*game::Open<proto::INFO_USER>(bytes));
    const std::string other = R"({"character_id": "8", "grade": "9"},)",
                      broken = R"({"character_id": "x", "grade": "9"},)",
                      own = R"({"character_id": "7", "grade": "3", "grade_name": "III"})";
    // The entry of player 8 and the one whose ID is no number are passed over. Of the codes
    // PLATINUM wins, though it stands neither first nor last and GOLD comes twice.
    gradesOf(other + broken + own, "GOLD,SILVER,PLATINUM,GOLD,WOOD");
    EXPECT_EQ(CorvaneLoginManager::GetGameGrade(), "3");
    EXPECT_EQ(CorvaneLoginManager::GetGameGradeName(), "III");
    EXPECT_EQ(CorvaneLoginManager::GetVipLevelName(), "PLATINUM");
    EXPECT_EQ(CorvaneLoginManager::GetUserGradeFromRegistrationPage(), 3);
    // WOOD alone gives no level name. The flag may come as the number 1 or the string "Y", and
    // both lead to -1.
    for (const char* const hasInfo : {"1", R"("Y")"}) {
        gradesOf(own, "WOOD", hasInfo);
        EXPECT_EQ(CorvaneLoginManager::GetVipLevelName(), "");
        EXPECT_EQ(CorvaneLoginManager::GetUserGradeFromRegistrationPage(), -1);
    }
    // Drops the user with ID 7, so that later tests don't meet him.
    User::DestroyInstance();
}

}  // namespace
}  // namespace game
