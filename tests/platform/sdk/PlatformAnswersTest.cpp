/*
 * Checks the path from a call of the platform's classes through a plugin to the callback, and the
 * conversion of what comes back. Most tests make a request, read or foretell its callback id, and
 * send JSON under that id with Answer(). Others look at the conversions alone: errors, flags, user
 * records, texts for the log and arguments for the plugin. The fixture resets the engine after
 * each test, so plugins set within its tests need no removal; the plain tests have no such help.
 */
#include <gtest/gtest.h>

#include "engine/Test.h"
#include "platform/login/AccountCommands.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/Billing.h"
#include "platform/sdk/Common.h"
#include "platform/sdk/CorvaneCallbackManager.h"
#include "platform/sdk/CryptUtil.h"
#include "platform/sdk/GooglePC.h"
#include "platform/sdk/IOS.h"
#include "platform/sdk/Message.h"
#include "platform/sdk/Referral.h"
#include "platform/sdk/Settings.h"
#include "platform/sdk/User.h"

namespace game::Corvane {
namespace {

// A platform that keeps what it was asked. The test answers with Answer().
struct PlatformAnswers : testing::Test {
    // Requests in the order they were made. Where a request has a callback, its id is the first
    // argument. Questions about the local user aren't kept here.
    std::vector<engine::PluginArguments> asked;
    // What the plugin returns for the local user. It is read at the time of the call, so a test
    // can change it between two questions.
    std::string localUser;

    PlatformAnswers() {
        const auto take = [this](const engine::PluginArguments& arguments) {
            asked.push_back(arguments);
            return engine::PluginValue();
        };
        engine::setPlugin("AuthPlugin", {{"LoginWithType", take}, {"ManagementEmailAccount", take}});
        engine::setPlugin("MessagePlugin", {{"RequestPushStatus", take}, {"SendLocalPush", take}});
        engine::setPlugin("UserPlugin", {{"GetCorvaneLocalUser", [this](auto&) { return localUser; }},
                                         {"ReqeustAddFriend", take},
                                         {"RequestFriends", take},
                                         {"RequestSearchUsers", take}});
    }
    ~PlatformAnswers() override { engine::reset(); }

    // Takes the whole answer as text, so that a test can also send a broken one. The step
    // afterwards gives the engine a frame in which to deliver it.
    void Answer(std::string_view text) {
        engine::answerObject("CorvanePluginObject", "onComplete", std::string(text));
        engine::step();
    }
};

// Answers find their callback by id and not by order: the second request is answered first here. A
// callback is used up by a plain answer, and what arrives for an id without one is dropped.
TEST_F(PlatformAnswers, ReachWhoeverAskedByTheIdOfHisQuestion) {
    std::vector<std::string> heard;
    const auto hear = [&](std::string who) {
        return [&heard, who](const Result& result) { heard.push_back(who + (result.Success ? "+" : "-")); };
    };
    Auth::Login(Auth::GUEST, hear("first"));
    Auth::Login(Auth::GOOGLE, hear("second"));
    EXPECT_EQ(asked[1], (engine::PluginArguments{"2", Auth::GOOGLE}));
    Answer(R"({"callback_id": "2", "status": 1, "result": {}})");
    Answer(R"({"callback_id": "2", "status": 1, "result": {}})");  // nobody waits for a second answer
    // No request had the id 3, and the next text can't be parsed at all. Neither may disturb the
    // first request, which still waits.
    Answer(R"({"callback_id": "3", "status": 1, "result": {}})");
    Answer("no JSON");
    // With is_keep_callback the callback runs and stays registered, so the id 1 can be answered
    // again. This one adds "first-".
    Answer(R"({"callback_id": "1", "is_keep_callback": true, "status": 0})");
    // An answer with this method name keeps the callback as well, even without is_keep_callback.
    Answer(R"({"callback_id": "1", "method_name": "SetNativeEventReceiver", "status": 1, "result": {}})");
    // This plain answer runs the callback for the last time. The same text once more adds nothing,
    // so heard ends with two "first+".
    Answer(R"({"callback_id": "1", "status": 1, "result": {}})");
    Answer(R"({"callback_id": "1", "status": 1, "result": {}})");
    EXPECT_EQ(heard, (std::vector<std::string>{"second+", "first-", "first+", "first+"}));
}

TEST_F(PlatformAnswers, ComeAlsoWhenThePlatformCannotBeAsked) {
    std::optional<int> code;
    Auth::Logout([&](const Result& result) { code = result.ErrorCode; });  // the plugin has no such method
    // The failure isn't told within the call but in the next step, so a caller can't be called
    // back before Logout() has returned.
    EXPECT_FALSE(code);
    engine::step();
    EXPECT_EQ(code, -500);
    EXPECT_EQ(engine::takeLog().size(), 1u);
}

// While a request of one kind is unanswered, a repetition isn't passed on to the plugin. The
// answer must lift that block, or the player could never ask again.
TEST_F(PlatformAnswers, AllowTheNextRequestAboutFriends) {
    // None of the lambdas captures anything, which is what lets them turn into plain function
    // pointers. Beside each stand the arguments expected after the id.
    const std::pair<void (*)(), engine::PluginArguments> requests[] = {
        {[] { Corvane_AddFriend::Execute(7); }, {7}},
        {[] { Corvane_GetFriends::Execute(); }, {}},
        {[] { Corvane_GetSearchUsers::Execute("Kim"); }, {"Kim"}},
    };
    for (const auto& [request, about] : requests) {
        asked.clear();
        request();
        request();  // the first one is still unanswered
        ASSERT_EQ(asked.size(), 1u);
        const auto id = std::get<std::string>(asked[0][0]);
        // The id differs from request to request, so it is cut off before the comparison.
        EXPECT_EQ(engine::PluginArguments(asked[0].begin() + 1, asked[0].end()), about);
        Answer(R"({"callback_id": ")" + id + R"(", "status": 1, "result": {}})");
        // If the block were still there after the answer, the count would stay at 1.
        request();
        EXPECT_EQ(asked.size(), 2u);
    }
}

// ToString() serves for logs, so personal fields must not appear in its text. What isn't personal
// should still be told.
TEST(PlatformRecords, TellNoLogWhoThePlayerIs) {
    const std::string me = "secret";
    JLocalUser user;
    // The same mark goes into each personal field, so that one search per text finds a leak from
    // whichever field.
    user.NickName = user.RealName = user.BirthDay = user.ProfileImage = user.GreetingMessage = me;
    user.Devices = {{.DeviceType = 2, .PhoneNumber = me, .Uid = me}};
    user.Services = {{.ServiceType = "google", .ServiceId = me}};
    user.GameUserGradeInfos = {{.CharacterID = me, .GradeCode = "GOLD"}};
    user.PccInfo = {.Name = me, .CertedData = me, .BirthYmd = me};
    const std::string texts[] = {
        user.ToString(),
        Message::PushToken{.Value = me}.ToString(),
        Auth::PGSUserInfo{.UserKey = me, .PGSDisplayName = me}.ToString(),
        Auth::PCCInfo{.ID = me, .Name = me}.ToString(),
        Friend{.NickName = me, .GreetingMessage = me, .ProfileImage = me}.ToString(),
        CharacterInfo{.CharacterID = me, .Name = me, .ExtraInfo = me}.ToString(),
        MaintenanceInfo{.BypassUsers = {me}}.ToString(),
        Billing::SubscriptionInfo{.Paymentkey = me, .OriginalPaymentkey = me, .RawData = me}.ToString(),
        Referral::PaycoUserInfo{.MemberKey = me, .MaskedMemberId = me}.ToString(),
    };
    for (const std::string& text : texts) EXPECT_EQ(text.find(me), text.npos) << text;
    // The grade has to be there, else a ToString() that tells nothing would pass too.
    EXPECT_NE(texts[0].find("GradeCode=GOLD"), texts[0].npos);
    EXPECT_EQ((CorvaneUserPolicyInfo{PolicyType::AD, true, false}.ToString()),
              "\n PolicyType = AD\n Required = True\n AgreePolicyed = False");
    // No message was set, so the text ends right after getErrorMessage=.
    EXPECT_EQ(Result{.ErrorCode = -699}.ToString(), "[Corvane.Result : SuccessFalse, errorCode=-699, getErrorMessage=");
}

TEST_F(PlatformAnswers, KnowOfRequiredPoliciesThatThisClientDoesNot) {
    // The plugin has to know the method for the request to go out. Its arguments aren't kept, so
    // the test counts the ids itself.
    engine::setPlugin("CommonPlugin", {{"CheckUserPolicy", [](auto&) { return engine::PluginValue(); }}});
    // In the first case AD is refused but not required, so the player counts as agreed. In the
    // second a type this client doesn't know is required and refused. Skipping it would wrongly
    // give true.
    const struct {
        const char* policies;
        bool agreed;
    } cases[] = {
        {R"({"type": "SERVICE", "required": "y", "agreed": "y"}, {"type": "AD", "required": "n", "agreed": "n"})",
         true},
        {R"({"type": "SERVICE", "required": "y", "agreed": "y"}, {"type": "NEW", "required": "y", "agreed": "n"})",
         false},
    };
    // Ids begin at 1 in each test and grow by one with each request, so ++id foretells the next
    // one.
    int id = 0;
    for (const auto& c : cases) {
        std::optional<bool> heard;
        Common::CheckUserPolicy([&](const Result&, bool agreed, auto&) { heard = agreed; });
        Answer(R"({"callback_id": ")" + std::to_string(++id) +
               R"(", "status": 1, "result": {"data": {"policyList": [)" + c.policies + "]}}}");
        EXPECT_EQ(heard, c.agreed) << c.policies;
    }
}

TEST_F(PlatformAnswers, MeanYesByAllButFalse) {
    engine::setPlugin("CommonPlugin", {{"CheckExistGoogleUser", [](auto&) { return engine::PluginValue(); }}});
    // Flags come as JSON booleans or as texts. "False" means no in spite of its capital letter,
    // and so do an empty text and null; another text such as "yes" means yes.
    const std::pair<const char*, bool> cases[] = {{"true", true},     {"false", false}, {R"("False")", false},
                                                  {R"("yes")", true}, {R"("")", false}, {"null", false}};
    int id = 0;
    for (const auto& [written, meant] : cases) {
        std::optional<bool> heard;
        Common::CheckExistGoogleUser([&](const Result&, bool exists) { heard = exists; });
        Answer(R"({"callback_id": ")" + std::to_string(++id) + R"(", "status": 1, "result": {"data": {"is_exist": )" +
               written + "}}}");
        EXPECT_EQ(heard, meant) << written;
    }
}

TEST(GooglePC, ShowsTheKeysOfTheGame) {
    std::string mapping;
    engine::setPlugin("GooglePCPlugin", {{"SetInputKeyMapping", [&](const engine::PluginArguments& arguments) {
                                              mapping = std::get<std::string>(arguments[0]);
                                              return engine::PluginValue();
                                          }}});
    // One group with one action, which has the id 3, the keys 62 and 66 and no mouse events.
    GooglePC::SetInputKeyMapping({{"Camera", {{"Jump", 3, {62, 66}, {}}}}});
    // The plugin takes the id as text and each list as one text joined by commas, so {62, 66}
    // becomes "62,66" and the empty list "".
    EXPECT_EQ(mapping, R"([{"group_label":"Camera","input_actions":[{"action_label":"Jump","unique_id":"3",)"
                       R"("key_events":"62,66","mouse_events":""}]}])");
    // The function set above refers to the local mapping, and no fixture resets the engine here.
    // It has to go before mapping does.
    engine::setPlugin("GooglePCPlugin", {});
}

TEST(CryptUtil, EnciphersInBlocksOrAsAStream) {
    CryptUtil crypt;
    EXPECT_FALSE(crypt.isReady());
    crypt.key = crypt.iv = std::string(32, '0');
    // digits is the length of the result at two digits per byte. As a stream, the 5 bytes of
    // "hello" stay 5 and give 10. In blocks they are filled up to 16 bytes, which gives 32, and an
    // empty text still takes one whole block.
    const struct {
        int mode;
        const char* text;
        std::size_t digits;
    } cases[] = {{CryptUtil::kStream, "hello", 10}, {0, "hello", 32}, {0, "", 32}};
    for (const auto& c : cases) {
        crypt.AESMode = c.mode;
        EXPECT_TRUE(crypt.isReady());
        EXPECT_EQ(crypt.AES_ENCODE(c.text)->size(), c.digits);
    }
    crypt.key = "";
    EXPECT_FALSE(crypt.AES_ENCODE("hello"));
}

// An error has its code and message under either errorCode and errorType or error_code and
// error_message.
TEST_F(PlatformAnswers, TellTheirErrorInOneOfTwoWays) {
    struct Case {
        const char* result;
        std::optional<int> code;
        const char* message;
    };
    // The first pair wins where both are there: 15 and "x". A code may be a number in quotes;
    // "many" is none, so the code stays empty but the message is kept. Without a code key the
    // message is dropped too. An answer with no result at all becomes -500, unlike one whose
    // result is empty.
    const Case cases[] = {
        {R"("result": {"error": {"errorCode": 15, "errorType": "x", "error_code": 3, "error_message": "y"}})", 15, "x"},
        {R"("result": {"error": {"error_code": "-699", "error_message": "y"}})", -699, "y"},
        {R"("result": {"error": {"error_code": "many", "error_message": "y"}})", {}, "y"},
        {R"("result": {"error": {"error_message": "y"}})", {}, ""},
        {R"("result": {})", {}, ""},
        {R"("name": "")", -500, "Default Error"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.result);
        const auto answer = Json::Parse(std::string(R"({"status": 0, )") + c.result + "}");
        ASSERT_TRUE(answer.Ok());
        // BaseResult takes the parsed JSON directly, so no request or callback is needed here.
        const Result result = BaseResult(*answer).CorvaneResult;
        EXPECT_FALSE(result.Success);
        EXPECT_EQ(result.ErrorCode, c.code);
        EXPECT_EQ(result.ErrorMessage, c.message);
    }
}

// Both callbacks run inside the call, with no step() between. That differs from a method the
// plugin lacks, whose failure comes one step later.
TEST_F(PlatformAnswers, ComeAtOnceForWhatThisPlatformLacks) {
    std::optional<int> code;
    Auth::LoginByOTPW([&](const Result& result) { code = result.ErrorCode; });
    EXPECT_EQ(code, -699);
    // The same variable now takes a tracking status in place of an error code.
    IOS::RequestTrackingAuthorization([&](int status) { code = status; });
    EXPECT_EQ(code, IOS::NOT_SUPPORT);
}

TEST_F(PlatformAnswers, KnowTwoStatesOfMessages) {
    std::vector<std::optional<Message::PUSH_STATUS>> heard;
    // 0 means on and 2 means off. For 1 and null the callback still comes, but with an empty
    // state, so callers have to check for one.
    for (const char* status : {"0", "2", "1", "null"}) {
        Message::RequestPushStatus([&](auto&, auto state) { heard.push_back(state); });
        // Each pass adds one request, so the last one kept holds the id to answer.
        Answer(R"({"callback_id": ")" + std::get<std::string>(asked.back()[0]) +
               R"(", "status": 1, "result": {"data": {"status": )" + status + "}}}");
    }
    using enum Message::PUSH_STATUS;
    EXPECT_EQ(heard, (std::vector<std::optional<Message::PUSH_STATUS>>{PUSH_ON, PUSH_OFF, {}, {}}));
}

TEST_F(PlatformAnswers, GetArgumentsAsThePlatformTakesThem) {
    Auth::ManagementEmailAccount(Auth::EmailOperationType::EMAIL_DUPLICATE, "a@b.example", "", {});
    // The operation goes out by its name, and the empty third argument leaves no key behind in the
    // JSON.
    EXPECT_EQ(std::get<std::string>(asked.back()[1]), R"({"operationType":"EMAIL_DUPLICATE","email":"a@b.example"})");
    Message::SendLocalPush(7, true, 5'000'000'000, "title", "text");
    // 5,000,000,000 doesn't fit into 32 bits, so this fails if the time is narrowed on its way.
    // There is no callback and so no id in front: the third parameter is found at index 2.
    EXPECT_EQ(asked.back()[2], engine::PluginValue(std::int64_t{5'000'000'000}));

    using enum AuthProviderType;
    const AuthProvider google{.AuthProviderType = GOOGLE, .AuthProviderClientID = "c", .AuthProviderID = "s"};
    // The provider is told twice, by its name and by its number in quotes. The two ids go under
    // keys that begin with google_.
    EXPECT_EQ(google.ForPlugin().Write(),
              R"({"auth_thpe_name":"GOOGLE","auth_type":"5","google_client_id":"c","google_server_id":"s"})");
    // Without a type there is no form to send, and the caller gets an exception instead of
    // incomplete JSON.
    EXPECT_THROW(AuthProvider().ForPlugin(), std::invalid_argument);
}

TEST_F(PlatformAnswers, TellWhoThePlayerIs) {
    EXPECT_FALSE(User::LocalUser());
    // The user key is fine, but a user without dates is refused as a whole. The nickname serves as
    // a mark to look for in the log.
    localUser = R"({"user_info": {"userkey": 5, "nickname": "secret"}})";
    EXPECT_FALSE(User::LocalUser());  // its dates are missing
    // The refusal may be logged, but without quoting the user's data.
    for (const std::string& line : engine::takeLog()) EXPECT_EQ(line.find("secret"), line.npos) << line;

    // Numbers may come in quotes, such as "5" and "7", or bare, such as 0.
    localUser = R"({"user_info": {"userkey": "5", "nickname": "null", "join_date": "7", "quit_date": 0,
                                  "blocked_date": 0},
                    "services": [{"service_type": "google", "status": 1}],
                    "ad_information_policy": {"game_name": "x"}, "pcc_info": {"name": "null"}})";
    const auto user = User::LocalUser();
    ASSERT_TRUE(user);
    EXPECT_EQ(user->UserKey, 5);
    // The platform's word "null" counts as no nickname. The name in PccInfo below isn't treated so
    // and keeps the word.
    EXPECT_EQ(user->NickName, "");
    EXPECT_EQ(user->JoinDate, 7);
    EXPECT_EQ(user->Services.at(0).ServiceType, "google");
    EXPECT_FALSE(user->AdInformationPolicy);  // left out, as its date is missing
    EXPECT_EQ(user->PccInfo->Name, "null");
    // The answer has no grade at all, which leaves the field empty and doesn't spoil the user.
    EXPECT_FALSE(user->GameGrade);
}

}  // namespace
}  // namespace game::Corvane
