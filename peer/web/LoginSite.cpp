/*
 * Plays two servers that a phone asks one after the other. AnswerPlatform logs a player in and
 * issues tokens from m_tokens. AnswerAuth looks such a token up there and, if it belongs to the
 * account that the phone names, issues a key from m_keys and tells the address of the game server.
 * AnswerAccount answers questions around withdrawn and linked accounts with fixed sample values.
 * Faults can replace answers or single members, to show a client how things go wrong.
 */
#include "peer/web/LoginSite.h"

#include "core/text/Json.h"
#include "net/Error.h"
#include "peer/People.h"
#include "peer/web/Pages.h"

namespace peer {
using game::Json;
using game::proto::Error;

// The names are the strings that the methods below pass to Take, so a name has to be changed in
// both places.
const std::vector<Faults::Kind> LoginSite::kFaults = {
    {"platform-error", "an answer of the platform, with its error VALUE"},
    {"auth-result", "a login, with the error VALUE"},
    {"auth-status", "a login, with the account's status VALUE"},
    {"auth-port", "a login, with the game server's port VALUE"},
    {"auth-nowhere", "a login without the game server's address"},
    {"auth-bare", "a login without a result"},
    {"account-result", "a question about a withdrawal or a link, with the error VALUE"},
    {"auth-text", "a login, with a text that is no JSON"},
};

// The status is 200 for refusals too: errors of the platform and the login server are told in the
// JSON.
static WebServer::Answer Write(Json::Object members) {
    return {200, Json(std::move(members)).Write()};
}

// The platform

static constexpr int kAsBefore = 0, kGuest = 1, kGoogle = 5;
// There is a single Google login here, with one owner at a time, so a fixed name is enough.
static constexpr std::string_view kGoogleName = "player";

static Json::Object PlatformError(int code, std::string_view why) {
    return {{"error", Json::Object{{"error_code", code}, {"error_message", why}}}};
}
static Json::Object Welcome(Accounts& tokens, const Account& account) {
    // The account's links decide the type that is told, not the way in which the player has just
    // logged in. A guest who has linked Google is welcomed with type 5.
    const bool hasGoogle = tokens.Owner(kGoogle) == account.accountNo;
    const Json::Object info = {{"userkey", account.accountNo}, {"join_date", 1}, {"quit_date", 0}, {"blocked_date", 0}};
    Json::Array services;  // with which the player can log in
    if (hasGoogle) {
        services.emplace_back(Json::Object{
            {"service_type", "google"}, {"service_id", kGoogleName}, {"service_code", kGoogle}, {"status", 1}});
    }
    return {{"data", Json::Object{{"access_token", tokens.Issue(account)},
                                  {"refresh_token", tokens.Issue(account)},
                                  {"auth_type", hasGoogle ? kGoogle : kGuest},
                                  {"user", Json::Object{{"user_info", info}, {"services", services}}}}}};
}
static Json::Object Login(Accounts& tokens, int type, const std::string& token) {
    // The phone sends its token with each request, also if the player now chooses another way to log in.
    const auto account = type == kAsBefore ? tokens.Find(token) : std::nullopt;
    // Type 0 gets in by a known token alone. With an unknown one it fails the next check, being
    // neither 1 nor 5, and is answered with error -3. For types 1 and 5 the token plays no part.
    if (account) return Welcome(tokens, *account);
    if (type != kGuest && type != kGoogle) return PlatformError(-3, "no token");
    const std::int64_t accountNo = tokens.Join(type);
    return Welcome(tokens, {accountNo, accountNo});
}

// Adds a Google login to a guest's account. If it already has another account, the player first chooses one.
static Json::Object LinkGoogle(Accounts& tokens, const std::string& token, bool takesItOver) {
    const auto account = tokens.Find(token);
    if (!account) return PlatformError(-3, "no token");
    const auto owner = tokens.Owner(kGoogle);
    // Linking a login that the account has already is no conflict. If another account has it,
    // LinkServiceWithAuthType is refused, while RequestMergeAccount comes with takesItOver and
    // goes on.
    if (owner && owner != account->accountNo && !takesItOver) {
        // The refusal carries both an error and data, which names the other account, so that the
        // player can choose between the two.
        Json::Object refusal = PlatformError(-4, "this login has an account");
        refusal.emplace_back("data", Json::Object{{"userkey", std::to_string(*owner)}, {"account_id", kGoogleName}});
        return refusal;
    }
    // Has to come before Welcome, which asks for the owner again to tell the type and the
    // services.
    tokens.Link(kGoogle, account->accountNo);
    // The account is no longer the guest's once it has a Google login. A guest account of somebody
    // else is left alone.
    if (tokens.Owner(kGuest) == account->accountNo) tokens.Link(kGuest, {});
    return Welcome(tokens, *account);
}

// Whether the player agreed to adverts, as the phone last told.
static Json::Object Adverts(Accounts& tokens, const std::string& token, std::optional<int> status) {
    constexpr int kOn = 0, kOff = 2;
    // Unknown tokens share the setting of an empty account instead of getting an error.
    const Account account = tokens.Find(token).value_or(Account());
    // Stored first, so that the answer tells the new state. Any status but 0 means off: a 1 is
    // answered with 2. Without a status, the setting is just read.
    if (status) tokens.SetWantsAdverts(account, *status == kOn);
    const bool wants = tokens.WantsAdverts(account);
    return {{"data", Json::Object{{"status", wants ? kOn : kOff}, {"changed_ad_status", wants ? "on" : "off"}}}};
}

WebServer::Answer LoginSite::AnswerPlatform(const WebServer::Request& request, Faults& faults) {
    const std::string method = request.target.substr(request.target.rfind('/') + 1);
    // This question and the next are answered before the body is parsed, so they need none, and
    // platform-error doesn't touch them. Their answers have a status and a result where the others
    // have data or an error.
    if (method == "country") return Write({{"status", 0}, {"result", Json::Object{{"code", "JP"}}}});
    if (method == "mcc") {
        const Json::Array codes = {Json::Object{{"mcc", "450"}, {"code", "KR"}},
                                   Json::Object{{"mcc", "440"}, {"code", "JP"}}};
        return Write({{"status", 0}, {"result", Json::Object{{"mccCode", codes}}}});
    }
    const auto asked = Json::Parse(request.body);
    if (!asked) return {400};
    // The method is passed along, so that a fault can be meant for one method alone.
    if (const auto error = faults.Take("platform-error", method))
        return Write({{"error", Json::Object{{"error_code", *error}, {"error_message", "as it was told to"}}}});
    const std::string token = asked->At("token").As<std::string>();
    if (method == "LoginWithType") return Write(Login(m_tokens, asked->At("arguments").At(0).As<int>(), token));
    if (method == "LinkServiceWithAuthType") return Write(LinkGoogle(m_tokens, token, false));
    if (method == "RequestMergeAccount") return Write(LinkGoogle(m_tokens, token, true));
    if (method == "CheckExistUserWithVXID") return Write({{"data", Json::Object{{"services", Json::Array()}}}});
    if (method == "RequestPushStatus") return Write(Adverts(m_tokens, token, {}));
    if (method == "UpdateAdPushStatus") return Write(Adverts(m_tokens, token, asked->At("arguments").At(1).As<int>()));
    if (method == "ShowWebviewByUI")
        return Write(
            {{"data", PageAt(asked->At("arguments").At(1).As<std::string>(), asked->At("language").As<int>())}});
    // Other methods succeed with empty data, so the phone can go on.
    return Write({{"data", Json::Object()}});
}

// The login server

static Json::Object Refusal(int error, const Json& asked) {
    // Some errors come with members of their own, which are added to the result. Other numbers,
    // also those that Error doesn't know, go out with the result alone.
    Json::Object refusal = {{"result", error}};
    const auto add = [&](Json::Object more) { refusal.insert(refusal.end(), more.begin(), more.end()); };
    switch (static_cast<Error>(error)) {
        case Error::E_AUTH_NO_SERVERINFO:
            add({{"accnt_id", asked.At("accnt_id").As<std::int64_t>()}});
            break;
        case Error::E_AUTH_MAINTENANCE:
            add({{"Title", "Maintenance"},
                 {"Contents", "We are back soon."},
                 {"BeginTime", 1'700'000'000},
                 {"EndTime", 1'700'003'600},
                 {"Url", ""}});
            break;
        case Error::E_AUTH_CORVANE_FAILE:
            add({{"errorCode", -3}});
            break;
        case Error::E_USER_LEAVEGAME:
            add({{"Count", 1}, {"acct_no", asked.At("accnt_id").As<std::int64_t>()}});
            break;
        default:
            break;
    }
    return refusal;
}

WebServer::Answer LoginSite::AnswerAccount(const WebServer::Request& request, Faults& faults) {
    const auto asked = Json::Parse(request.body);
    if (!asked) return {400};
    const int result = faults.Take("account-result", request.target).value_or(0);
    // A failed question is answered with its result alone, whatever was asked. What gets past the
    // next line is the question about a link.
    if (result != 0 || request.target == "/returngame") return Write({{"result", result}});
    if (request.target == "/leavegamecount") return Write({{"result", 0}, {"Count", 2}});
    return Write({{"result", 0},
                  {"UserName", FirstNameOf(asked->At("accnt_id").As<std::int64_t>())},
                  {"UserLevel", 3},
                  {"GuildName", ""},
                  {"PortraitIndex", 1},
                  {"server_id", 1}});
}

WebServer::Answer LoginSite::AnswerAuth(const WebServer::Request& request, Faults& faults) {
    // Comes before parsing, so this fault shows with any body.
    if (faults.Take("auth-text")) return {200, "<html>"};
    const auto asked = Json::Parse(request.body);
    // Unlike the two methods above, the login server tells a broken body by an error number and
    // not by status 400.
    if (!asked) return Write({{"result", static_cast<int>(Error::E_AUTH_NO_JSONSTYLE)}});
    if (const auto error = faults.Take("auth-result")) return Write(Refusal(*error, *asked));
    if (faults.Take("auth-bare")) return Write({{"message", "hello"}});
    const auto account = m_tokens.Find(asked->At("auth_key").As<std::string>());
    // The token must be known and belong to the account that the phone names: a token of account 7
    // sent with number 8 is refused. The order matters, as there is no account to compare without
    // a known token.
    if (!account || asked->At("accnt_id").As<std::int64_t>() != account->accountNo)
        return Write(Refusal(static_cast<int>(Error::E_AUTH_CORVANE_FAILE), *asked));
    // The token proves the account, and m_keys tells which user plays on it. The key below is
    // issued for this pair from m_keys, as the game server doesn't accept the platform's tokens.
    const Account player{account->accountNo, m_keys.Playing(*account)};
    // A fault changes its one member, and the others stay as in a good login. The address is the
    // loopback one, so the client has to reach the game server on its own machine.
    return Write({{"result", 0},
                  {"acct_no", player.accountNo},
                  {"user_id", player.userID},
                  {"server_id", m_keys.Server(player.userID)},
                  {"status", faults.Take("auth-status").value_or(1)},
                  {"encryptKey", m_keys.Issue(player)},
                  {"server_ip", faults.Take("auth-nowhere") ? "" : "127.0.0.1"},
                  {"server_port", faults.Take("auth-port").value_or(m_gamePort)},
                  {"order", 0}});
}

}  // namespace peer
