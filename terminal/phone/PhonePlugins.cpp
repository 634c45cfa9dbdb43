#include "terminal/phone/PhonePlugins.h"

#include "core/text/Format.h"
#include "core/text/Json.h"
#include "data/shown/Language.h"
#include "engine/Application.h"
#include "engine/Device.h"
#include "engine/Plugin.h"
#include "engine/Preferences.h"
#include "engine/SceneObject.h"
#include "engine/WebRequest.h"
#include "platform/sdk/CorvaneTracker.h"
#include "terminal/words/Said.h"

namespace phone {
using engine::PluginArguments;
using engine::PluginValue;
using game::Json;
using game::Said;
using Methods = std::map<std::string, engine::PluginMethod, std::less<>>;

// What the platform keeps on the phone, so that a player stays logged in when the game starts again. Downloads can't
// replace files with such names.
struct Session {
    engine::Preferences kept{engine::dataFolder() + "/preferences.platform"};
    engine::Preferences phone{engine::dataFolder() + "/preferences.phone"};  // kept after a logout, too
    bool loggedIn = false;
    std::string url;
    std::map<std::string, std::string> prices;  // by product, as the store told the game
};
static std::shared_ptr<Session> s_session;

static void Show(engine::Alert alert) {
    alert.title = Said(alert.title);
    alert.message = Said(alert.message);
    for (engine::Alert::Button& button : alert.buttons) button.text = Said(button.text);
    engine::showAlert(std::move(alert));
}

struct PlatformService : engine::Component {};
static PlatformService& Service() {
    if (auto* const found = engine::findFirst<PlatformService>()) return *found;
    auto& object = *new engine::SceneObject("PlatformService");
    object.keepOnLoad = true;
    return object.add<PlatformService>();
}

static void Answer(const std::string& id, std::string_view method, const Json& result, bool isLast = true) {
    const Json::Object answer = {{"callback_id", id},
                                 {"is_keep_callback", !isLast},
                                 {"status", result.At("error").IsNull() ? 1 : 0},
                                 {"method_name", method},
                                 {"result", result}};
    engine::answerObject("CorvanePluginObject", "onComplete", Json(answer).Write());
}
static Json Error(int code, std::string_view why) {
    return Json::Object{{"error", Json::Object{{"error_code", code}, {"error_message", why}}}};
}
static void Fail(const std::string& id, std::string_view method, int code, std::string_view why) {
    Answer(id, method, Error(code, why));
}

static void Remember(Session& session, const Json& login) {
    session.loggedIn = true;
    session.kept.set("token", login.At("access_token").As<std::string>());
    session.kept.set("refresh", login.At("refresh_token").As<std::string>());
    session.kept.set("type", login.At("auth_type").As<int>());
    session.kept.set("user", login.At("user").Write());
}
static void Forget(Session& session) {
    session.loggedIn = false;
    session.kept.removeAll();
}

using Heard = std::function<void(const Json& answer)>;
static engine::Routine Relay(std::shared_ptr<Session> session, std::string method, PluginArguments arguments,
                             Heard heard) {
    Json::Array values;
    for (std::size_t i = 1; i < arguments.size(); ++i) {
        std::visit(
            [&](const auto& value) {
                if constexpr (std::is_same_v<decltype(value), const std::monostate&>) {
                    values.emplace_back();
                } else {
                    values.emplace_back(value);
                }
            },
            arguments[i]);
    }
    const Json::Object body = {{"arguments", std::move(values)},
                               {"token", session->kept.get("token")},
                               {"language", static_cast<int>(game::Language::Instance().GetLanguageCode())}};
    auto request = engine::WebRequest::post(session->url + method, Json(body).Write(), "application/json");
    request.timeout = 10;
    co_await request.send();
    const auto result = Json::Parse(request.text());
    if (!request.ok() || !result) {
        heard(Error(-1, "the platform doesn't answer"));
        co_return;
    }
    if (result->At("error").IsNull()) {
        if (!result->At("data").At("access_token").IsNull()) Remember(*session, result->At("data"));
        if (method == "Logout" || method == "ResetGuest" || method == "Withdraw") Forget(*session);
    }
    heard(*result);
}
static void Ask(const std::string& method, const PluginArguments& arguments, Heard heard) {
    Service().run(Relay(s_session, method, arguments, std::move(heard)));
}
static void Ask(const std::string& method, const PluginArguments& arguments) {
    const std::string id = std::get<std::string>(arguments.at(0));
    Ask(method, arguments, [id, method](const Json& answer) { Answer(id, method, answer); });
}

// The platform's own login window.
static PluginValue LoginByUI(const PluginArguments& arguments) {
    const std::string id = std::get<std::string>(arguments.at(0));
    static bool s_isCancelled;  // at the title, the client asks again at once
    const auto login = [id](int type) { return [id, type] { Ask("LoginWithType", {id, type}); }; };
    const auto cancel = [id] {
        s_isCancelled = !s_session->loggedIn;  // in the game, the player just goes on
        Fail(id, "LoginByUI", -501, "cancelled");
    };
    Show({"Log in",
          std::exchange(s_isCancelled, false)
              ? "Nobody plays without a login. Log in as before, and you have your commander back: a guest here is "
                "always the same, until he links his account."
              : "How do you want to play?",
          {{"Guest", login(1)}, {"Google", login(5)}, {"Cancel", cancel}}});
    return {};
}

static bool IsGuest() {
    return s_session->kept.get("type", 1) == 1;
}
static PluginValue ShowProfileByUI(const PluginArguments& arguments) {
    enum State { Gone, Duplicate, Closed };
    const std::string id = std::get<std::string>(arguments.at(0));
    const auto close = [id](State state, const Json& data = {}) {
        Json::Object closed = {{"profile_ui_state", static_cast<int>(state)}};
        if (!data.IsNull()) closed.emplace_back("profile_ui_data", data.Write());
        Answer(id, "ShowProfileByUI", Json::Object{{"data", closed}});
    };
    const auto stay = [=] { close(Closed); };
    const auto logOut = [=] {
        Forget(*s_session);
        close(Gone);
    };
    const auto link = [=] {
        Ask("LinkServiceWithAuthType", {id, 5}, [=](const Json& answer) {
            if (!answer.At("data").At("userkey").IsNull()) return close(Duplicate, answer.At("data"));
            const bool isLinked = answer.At("error").IsNull();
            Show({"Your account",
                  isLinked ? "Done. From now on you log in with Google, and find your commander there."
                           : "That didn't work. You still play as a guest.",
                  {{"Close", stay}}});
        });
    };
    if (IsGuest()) {
        Show({"Your account",
              "You play as a guest. Link your account with Google, and you find your commander on any "
              "phone. Or log out and play as somebody else: a guest who logs in again has him back.",
              {{"Link it with Google", link}, {"Log out", logOut}, {"Stay", stay}}});
    } else {
        Show({"Your account",
              "You log in with Google. You can log out and play as somebody else: log in with Google "
              "again, and you have your commander back.",
              {{"Log out", logOut}, {"Stay", stay}}});
    }
    return {};
}

static void ShowPage(const PluginArguments& arguments, const char* method, std::string title, std::string text) {
    const auto close = [id = std::get<std::string>(arguments.at(0)), method] { Answer(id, method, Json::Object()); };
    Show({std::move(title), std::move(text), {{"Close", close}}});
}
static PluginValue ShowWebviewByUI(const PluginArguments& arguments) {
    const auto show = [arguments](const Json& answer) {
        const auto title = answer.At("data").At("title").As<std::string>();
        const bool isKnown = !title.empty();
        ShowPage(arguments, "ShowWebviewByUI", isKnown ? title : "A page of the web",
                 isKnown ? answer.At("data").At("text").As<std::string>() : std::get<std::string>(arguments.at(2)));
    };
    Ask("ShowWebviewByUI", arguments, show);
    return {};
}
static PluginValue ShowCustomerServiceByUI(const PluginArguments& arguments) {
    ShowPage(arguments, "ShowCustomerServiceByUI", "Customer service", "Nobody works here. All goes well, it seems.");
    return {};
}
static PluginValue ShowAchievementsByUI(const PluginArguments& arguments) {
    ShowPage(arguments, "ShowAchievementsByUI", "Your achievements",
             "Google has none of this game. Its own tasks have rewards for you.");
    return {};
}

static PluginValue Copy(const PluginArguments& arguments) {
    engine::device().clipboard = std::get<std::string>(arguments.at(0));
    return {};
}

static PluginValue Nothing(const PluginArguments&) {
    return {};
}
static void Add(Methods& methods, engine::PluginMethod (*make)(const std::string& name),
                std::initializer_list<const char*> names) {
    for (const char* const name : names) methods.emplace(name, make(name));
}
static engine::PluginMethod Quiet(const std::string&) {
    return Nothing;
}
static engine::PluginMethod Relayed(const std::string& name) {
    return [name](const PluginArguments& arguments) {
        Ask(name, arguments);
        return PluginValue();
    };
}
template <class T>
static engine::PluginMethod Fixed(T value) {
    return [value](const PluginArguments&) -> PluginValue { return value; };
}

static Methods AuthPlugin() {
    const auto kept = [](const char* key) {
        return [key](const PluginArguments&) -> PluginValue { return s_session->kept.get(key); };
    };
    const auto loggedIn = [](const PluginArguments&) -> PluginValue { return s_session->loggedIn; };
    const auto type = [](const PluginArguments&) -> PluginValue {
        return s_session->loggedIn ? s_session->kept.get("type", -1) : -1;
    };
    Methods methods = {
        {"HasAccessToken", [](const PluginArguments&) -> PluginValue { return s_session->kept.has("token"); }},
        {"IsLoggedIn", loggedIn},
        {"IsAlreadyLogin", loggedIn},
        {"GetAccessToken", kept("token")},
        {"GetRefreshToken", kept("refresh")},
        {"IsGuestUser", [](const PluginArguments&) -> PluginValue { return IsGuest(); }},
        {"GetCurrentAuthType", type},
        {"LoginByUI", LoginByUI},
        {"ShowProfileByUI", ShowProfileByUI},
        {"ShowCustomerServiceByUI", ShowCustomerServiceByUI}};
    Add(methods, Quiet, {"SetIgnoreEULA", "SetAuthProviders", "SetCustomerServiceInfo"});
    Add(methods, Relayed,
        {"LoginWithType", "Logout", "ResetGuest", "Withdraw", "CheckExistUserWithVXID", "RequestMergeAccount"});
    return methods;
}
static Methods CommonPlugin() {
    Methods methods = {{"GetDeviceId", Fixed(engine::device().identifier)},
                       {"GetDeviceModel", Fixed(engine::device().model)},
                       {"GetDeviceMCC", Fixed(std::string("440"))},
                       {"ShowWebviewByUI", ShowWebviewByUI}};
    Add(methods, Quiet,
        {"Init", "SetNativeEventReceiver", "SetNewPolicyUI", "SetActiveGuestTypeInLoginUI", "SetCorvaneLanguage"});
    Add(methods, Relayed,
        {"RequestCorvaneServiceURL", "RequestPolicyInfo", "CheckUserPolicy", "UpdateUserPolicy", "RequestCountryCode",
         "RequestNoticeInfos"});
    return methods;
}
static Methods MessagePlugin() {
    Methods methods;
    Add(methods, Quiet, {"SetFCMSenderID"});
    Add(methods, Relayed, {"RequestRegisterPushToken", "RequestPushStatus", "UpdateAdPushStatus"});
    return methods;
}
static Methods UserPlugin() {
    Methods methods = {{"GetCorvaneLocalUser", [](const PluginArguments&) -> PluginValue {
                            return s_session->loggedIn ? s_session->kept.get("user") : "";
                        }}};
    Add(methods, Relayed, {"RequestProfile", "ReqeustUpdateGameCharacter"});
    return methods;
}

static Methods PlayGamePlugin() {
    Methods methods = {{"IsAuthenticated", Fixed(true)},
                       {"ReportProgress", Nothing},
                       {"ReportScore", Nothing},
                       {"ShowAchievementsByUI", ShowAchievementsByUI}};
    Add(methods, Relayed, {"SignIn", "SignOut", "ShowLeaderboardByUI"});
    return methods;
}
static Methods TrackerPlugin() {
    Methods methods = {{"getDeviceOsVersion", Fixed(engine::device().operatingSystem)},
                       {"getDeviceModel", Fixed(engine::device().model)},
                       {"getDeviceUDID", Fixed(engine::device().identifier)},
                       {"getDeviceADID", Fixed(std::string("an advertiser's name for it"))},
                       {"initialize", Nothing},
                       {"setTrackerID", Nothing},
                       {"setGameBulidVersion", Nothing},
                       {"trackerEvent", Nothing},
                       {"trackerEventFunnelKpi", Nothing},
                       {"trackerEventChangeUserInfo", Nothing},
                       {"trackerEventGamePlayStart", Nothing},
                       {"trackerEventGamePlayEnd", Nothing},
                       {"trackerEventLogout", Nothing}};
    using game::CorvaneTracker;
    for (const CorvaneTracker::Funnel& step : CorvaneTracker::kFunnel)
        methods.emplace("trackerEventFunnel" + std::string(step.name), Nothing);
    return methods;
}

// The phone's gallery, which holds one picture.
static PluginValue ShowPictures(const PluginArguments&) {
    const auto choose = [](std::string path) {
        return [path = std::move(path)] {
            const Json::Object choice = {{"succeeded", !path.empty()}, {"path", path}};
            engine::answerObject("ZQPluginReciver", "CallUpdateProfilepathChange", Json(choice).Write());
        };
    };
    Show({"Pictures",
          "Which one shall the game have?",
          {{"picture.png", choose(engine::dataFolder() + "/picture.png")}, {"None", choose("")}}});
    return {};
}

// Permissions: the phone asks the player what the game may do. After two refusals it doesn't ask again.
static std::string PermissionKey(const std::string& permission) {
    return "permission " + permission;  // how often he refused; -1: he allowed it
}
static void AnswerPermission(const std::string& id, const std::string& permission) {
    const bool allowed = s_session->phone.get(PermissionKey(permission), 0) == -1;
    if (!allowed) return Fail(id, "RequestPermission", -604, "refused");
    constexpr std::string_view status = "USER_ALLOWED";
    const Json::Object data = {{"permisison_status", status}, {"permissions", Json::Object{{permission, status}}}};
    Answer(id, "RequestPermission", Json::Object{{"data", data}});
}
static std::string QuestionAbout(std::string_view permission) {
    if (permission == "CAMERA") return "May the game use the camera?";
    return permission == "RECORD_AUDIO" ? "May the game hear you?" : "May the game see and keep pictures?";
}
static void ShowPermission(const std::string& id, const std::string& permission, std::string question) {
    const auto keep = [=](int value) {
        return [=] {
            s_session->phone.set(PermissionKey(permission), value);
            AnswerPermission(id, permission);
        };
    };
    const int refused = s_session->phone.get(PermissionKey(permission), 0);
    Show({"Your phone asks", std::move(question), {{"Allow", keep(-1)}, {"Refuse", keep(refused + 1)}}});
}
static Methods PermissionPlugin() {
    const auto text = [](const PluginArguments& arguments, std::size_t i) {
        return std::get<std::string>(arguments.at(i));
    };
    const auto refused = [text](const PluginArguments& arguments, std::size_t i) {
        return s_session->phone.get(PermissionKey(text(arguments, i)), 0);
    };
    return {{"SetAutoOpenPermissionView", Nothing},
            {"IsAutoOpenPermissionView", Fixed(false)},
            {"IsPermissionGranted", [=](const PluginArguments& a) -> PluginValue { return refused(a, 0) == -1; }},
            {"ShouldShowRequestPermissionRationale",
             [=](const PluginArguments& a) -> PluginValue { return refused(a, 0) == 1; }},
            {"RequestPermission",
             [=](const PluginArguments& a) {
                 refused(a, 1) < 2 ? ShowPermission(text(a, 0), text(a, 1), QuestionAbout(text(a, 1)))
                                   : Fail(text(a, 0), "RequestPermission", -604, "refused for good");
                 return PluginValue();
             }},
            {"ShowApplicationDetailSetting",
             [=](const PluginArguments& a) {
                 ShowPermission(text(a, 0), text(a, 1), "Settings of the game");
                 return PluginValue();
             }},
            {"ShowPermissionSnack",
             [=](const PluginArguments& a) {
                 Fail(text(a, 0), "ShowPermissionSnack", -605, "the player has read it");
                 return PluginValue();
             }},
            {"ShowDetailPermissionView", [=](const PluginArguments& a) {
                 Fail(text(a, 0), "ShowDetailPermissionView", -605, "the player has read it");
                 return PluginValue();
             }}};
}

// The store asks in a window of its own whether to pay, and needs the prices for that.
static PluginValue TellPrices(const PluginArguments& arguments) {
    static constexpr const char* kMethod = "store/QueryInventoryItemInfo";
    Ask(kMethod, arguments, [id = std::get<std::string>(arguments.at(0))](const Json& answer) {
        const Json& goods = answer.At("data");
        for (int i = 0; i < goods.At("count").As<int>(); ++i) {
            const Json& item = goods.At("item" + std::to_string(i));
            s_session->prices[item.At("product_id").As<std::string>()] = item.At("display_price").As<std::string>();
        }
        Answer(id, kMethod, answer);
    });
    return {};
}
static Methods BillingPlugin() {
    const auto buy = [](const PluginArguments& arguments) {
        const std::string id = std::get<std::string>(arguments.at(0)), name = std::get<std::string>(arguments.at(3));
        const std::string& price = s_session->prices[std::get<std::string>(arguments.at(1))];
        Show({"Store",
              *game::Format(Said("Buy \"{0}\" for {1}? This store takes no real money."), name, price),
              {{"Pay", [=] { Ask("store/BuyItem", arguments); }},
               {"Cancel", [=] { Fail(id, "BuyItem", 1, "cancelled"); }}}});
        return PluginValue();
    };
    Methods methods = {{"BuyItem", buy},
                       {"QueryInventoryItemInfo", TellPrices},
                       {"Init", [](const PluginArguments& arguments) {
                            Answer(std::get<std::string>(arguments.at(0)), "Init", Json::Object());
                            return PluginValue();
                        }}};
    for (const std::string name : {"BuyItemWithExternalPurchase", "RestoreItems"})
        methods.emplace(name, Relayed("store/" + name));
    return methods;
}

// Two advert services, whose adverts are very short.
static void ShowAdvert(std::function<void()> watched, std::function<void()> closed) {
    static constexpr const char* kAdverts[] = {
        "Buy more boats.", "Learn the trumpet. Your neighbours have moved already.", "Soup: now also warm."};
    static std::size_t s_shown = 0;
    Show({"Advert",
          kAdverts[s_shown++ % std::size(kAdverts)],
          {{"Watch", std::move(watched)}, {"Close", std::move(closed)}}});
}
static Methods IAAPlugin() {
    const auto answer = [](Json::Object data) {
        return [data](const PluginArguments& arguments) {
            Answer(std::get<std::string>(arguments.at(0)), "IAA", Json::Object{{"data", data}});
            return PluginValue();
        };
    };
    const auto show = [](const PluginArguments& arguments) {
        const std::string id = std::get<std::string>(arguments.at(0));
        const Json::Object reward = {{"item_id", "1"}, {"count", 1}};
        ShowAdvert(
            [=] {
                Answer(id, "Show", Json::Object{{"data", reward}});
            },
            [=] { Fail(id, "Show", -1, "closed"); });
        return PluginValue();
    };
    return {
        {"SetTestMode", Nothing}, {"Init", answer({})}, {"LoadRewardedAd", answer({{"uniq_id", "1"}})}, {"Show", show}};
}
static Methods AdmobPlugin() {
    Methods methods = IAAPlugin();
    methods.emplace("Initialize", methods.at("Init"));
    methods["Show"] = [](const PluginArguments& arguments) {
        const auto tell = [id = std::get<std::string>(arguments.at(0))](const char* event, bool isLast = false) {
            Answer(id, "Show", Json::Object{{"data", Json::Object{{"event", event}}}}, isLast);
        };
        tell("opening");
        ShowAdvert([=] { tell("earned"), tell("closed", true); }, [=] { tell("closed", true); });
        return PluginValue();
    };
    return methods;
}

void InstallPlugins(std::string platformUrl) {
    s_session = std::make_shared<Session>();
    s_session->url = std::move(platformUrl);
    engine::setPlugin("AuthPlugin", AuthPlugin());
    engine::setPlugin("CommonPlugin", CommonPlugin());
    engine::setPlugin("MessagePlugin", MessagePlugin());
    engine::setPlugin("UserPlugin", UserPlugin());
    engine::setPlugin("PlayGamePlugin", PlayGamePlugin());
    engine::setPlugin("PermissionPlugin", PermissionPlugin());
    engine::setPlugin("IAAPlugin", IAAPlugin());
    engine::setPlugin("BillingPlugin", BillingPlugin());
    engine::setPlugin("AdmobPlugin", AdmobPlugin());
    engine::setPlugin("CorvaneTrackerPlugin", TrackerPlugin());
    engine::setPlugin("AttributionPlugin", {{"Initialize", Nothing},
                                            {"Start", Nothing},
                                            {"SetCustomerUserId", Nothing},
                                            {"GetId", Fixed(std::string("an installation"))},
                                            {"SendEvent", Nothing}});
    engine::setPlugin("FacebookPlugin", {{"ActivateApp", Nothing}, {"LogAppEvent", Nothing}});

    engine::setPlugin("NAndroidPlugin",
                      {{"SetLogEnable", Nothing},
                       {"isEmulator", Fixed(false)},
                       {"isNetworkReachable", Fixed(true)},
                       {"getAvailableStorageSpace",
                        [](const PluginArguments&) -> PluginValue { return static_cast<float>(engine::freeDiskMB()); }},
                       {"openGallery", ShowPictures},
                       {"openCamera", ShowPictures},
                       {"GetDeviceVendor", Fixed(engine::device().vendor)},
                       {"GetDevicePLMNCode", Fixed(std::string("45005"))},
                       {"setCopyBufferString", Copy},
                       {"CopyStringToClipboard", Copy}});
    engine::setPlugin("NPushPlugin", {{"SetLogEnable", Nothing},
                                      {"InitPlugin", Nothing},
                                      {"IsInitPlugin", Fixed(true)},
                                      {"GetPushToken", Fixed(std::string("token of a phone"))},
                                      {"getPushJson", Nothing}});
    engine::setPlugin("NPerformancePlugin", {{"AddTrace", Nothing}, {"StopTrace", Nothing}});
    engine::setPlugin("LogPlugin", {{"Initialize", Nothing}, {"SetUserID", Nothing}, {"Log", Nothing}});
    engine::setPlugin("AnalyticsPlugin",
                      {{"CheckAndFixDependencies", Fixed(0)}, {"LogEvent", Nothing}, {"SetUserID", Nothing}});
}

}  // namespace phone
