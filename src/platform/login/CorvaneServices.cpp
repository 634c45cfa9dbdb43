// What CorvaneLoginManager does besides the login: it finds out in which country the phone is, gets access to the
// game's own files, opens customer service, and tells the player's grade as a customer.
#include <algorithm>

#include "core/text/Number.h"
#include "data/local/PlayerPrefsX.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Assets.h"
#include "engine/WebRequest.h"
#include "model/User.h"
#include "model/player/UserVIPData.h"
#include "platform/device/Phone.h"
#include "platform/login/AccountRecords.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/PermissionCommands.h"
#include "platform/sdk/AndroidPermission.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/Common.h"
#include "platform/sdk/User.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/servers/CorvaneURL.h"

namespace game {
using Corvane::Auth;

using WebText = std::shared_ptr<std::optional<std::string>>;  // empty if no answer came

// The start-up waits for the answer, so the timeout is short.
static engine::Routine AskGateway(std::string path, WebText answer) {
    // The path is passed by value because the routine is suspended while it waits, and a reference
    // might not live that long. For the same reason the answer is shared with the caller.
    engine::WebRequest request(NBuildSettings::Instance().GetApplier<BS_Corvane>().gatewayURL + path);
    request.timeout = 10;
    request.maxSize = 1 << 20;
    co_await request.send();
    // After a failure or a timeout the answer stays empty, which is how the caller notices.
    if (request.ok()) *answer = request.text();
}
static bool TakeCountry(const std::string& text) {
    const auto country = Util::JsonToObject<CountryCode>(text);
    // Text that can't be read, or an empty code, leaves the earlier CountryCode in place.
    if (!country || country->result.code.empty()) return false;
    ZQCorvaneSettings::CountryCode = country->result.code;
    return true;
}

// Works in one of two directions. If the phone knows its own code, that is used and only the
// country is asked for. If not, the gateway sends the list of all codes and the country, and the
// code is looked up by country. The start-up may then have to wait for two requests instead of
// one.
engine::Routine CorvaneLoginManager::CheckMCC() {
    co_await engine::nextFrame();
    const WebText country = std::make_shared<std::optional<std::string>>(),
                  codes = std::make_shared<std::optional<std::string>>();
    const std::string ownCode = Corvane::Common::GetDeviceMCC();
    // "262" is a known code. An empty text, "000" or anything that isn't a number counts as 0 and
    // so as unknown.
    const bool isKnown = ParseNumber<int>(ownCode).value_or(0) > 0;
    if (isKnown) {
        ZQCorvaneSettings::MCC = ownCode;
    } else {
        if (!Util::IsNetworkReachable()) co_return;
        co_await AskGateway("/codes/mcc", codes);
        if (!*codes) co_return;
    }
    co_await AskGateway("/code/country", country);
    // Without an answer both CountryCode and MCC keep what they have by now; the default below
    // isn't set either.
    if (!*country) co_return;
    // Needed in both directions, so it comes before the return for a known code.
    const bool hasCountry = TakeCountry(**country);
    if (isKnown) co_return;
    // Set before the search, so it also remains if the country or the list can't be read.
    ZQCorvaneSettings::MCC = "450";  // unless the list has the phone's country
    const auto list = Util::JsonToObject<AllMCCInfo>(**codes);
    if (!hasCountry || !list) co_return;
    const auto& known = list->result.mccCode;
    const auto found = std::ranges::find(known, ZQCorvaneSettings::CountryCode, &MCCInfo::code);
    if (found != known.end()) ZQCorvaneSettings::MCC = found->mcc;
}

// Some phones hide the files that came with the game until the player allows access to the storage.
engine::Routine CorvaneLoginManager::CheckFileAccess() {
    static constexpr std::string_view kKey = "ObbFileAccess";
    const bool isTester = NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin;
    // The record is checked before the file, so later starts do no more than this.
    if (isTester || PlayerPrefsX::GetBool(kKey, false)) co_return;
    if (!engine::loadResource("check_file_access"))
        co_await ExecuteCO<Corvane_ShowPermissionSnack_WRITE_EXTERNAL_STORAGE>();
    // Saved after the request whatever came of it, so the player isn't asked at each start. If the
    // game is closed before this line, the next start checks again.
    PlayerPrefsX::SetData(kKey, true);
}

// Customer service

void CorvaneLoginManager::OpenCSView() {
    static constexpr std::string_view kStorage = "WRITE_EXTERNAL_STORAGE";
    // Both ways lead to ShowCSView: at once if access is granted, otherwise through onSuccess.
    if (Corvane::AndroidPermission::IsPermissionGranted(kStorage)) return ShowCSView();
    Execute<Corvane_ShowPermissionSnack>(PermissionRequest{.permission = std::string(kStorage),
                                                           .isOptional = true,
                                                           .onSuccess = &ShowCSView,
                                                           .title = "COMMANDER_PORTRAIT_CUSTOM_NOTICE_4",
                                                           .text = "COMMANDER_PORTRAIT_CUSTOM_NOTICE_5"});
}
void CorvaneLoginManager::ShowCSView() {
    // The grade and the level name are empty texts if the platform doesn't tell them.
    const CSParam param{std::to_string(User::UserVIPData().LV), GetGameGrade(), GetVipLevelName()};
    Auth::ShowCustomerServiceByUI(User::UserName(), std::to_string(User::ObjID().GetServerID()),
                                  Util::ObjectToJson(param), {});
}
void CorvaneLoginManager::ShowRegisterWebPage() {
    // The token is simply appended, so PlatinumPageURL has to end where it belongs.
    Corvane::Common::ShowWebviewByUI(false, CorvaneURL::PlatinumPageURL() + Auth::GetAccessToken(), {});
}

// The player's grade as a customer

static std::vector<Corvane::GameGradeInfo> OwnGrades() {
    const auto user = Corvane::User::LocalUser();
    if (!user || !user->GameGrade) return {};
    // A copy, from which the grades of other characters are removed.
    auto grades = user->GameGrade->GameGradeInfos;
    std::erase_if(grades, [](const auto& grade) {
        // An ID that isn't a number gives an empty optional, which differs from each user ID, so
        // that grade is removed, too.
        return ParseNumber<std::int64_t>(grade.CharacterID) != static_cast<std::int64_t>(User::UserID());
    });
    return grades;
}
std::string CorvaneLoginManager::GetGameGrade() {
    const auto grades = OwnGrades();
    // Takes the first grade in the platform's order, which needn't be the highest.
    return grades.empty() ? "" : grades.front().Grade;
}
std::string CorvaneLoginManager::GetGameGradeName() {
    const auto grades = OwnGrades();
    return grades.empty() ? "" : grades.front().GradeName;
}
std::string CorvaneLoginManager::GetVipLevelName() {
    // Ordered from the highest rank down, because the first match is returned: a player with both
    // SILVER and GOLD gets GOLD. A new rank has to go in at its proper place.
    static constexpr std::string_view kRanks[] = {"PLATINUM_MVP", "PLATINUM", "GOLD", "SILVER", "BRONZE"};
    const auto user = Corvane::User::LocalUser();
    for (const std::string_view rank : kRanks) {
        if (user && std::ranges::count(user->GameUserGradeInfos, rank, &Corvane::GameUserGradeInfo::GradeCode) > 0)
            return std::string(rank);
    }
    return {};
}
int CorvaneLoginManager::GetUserGradeFromRegistrationPage() {
    const auto user = Corvane::User::LocalUser();
    // Someone who has registered, or about whom the platform says nothing, gets -1 before any
    // grade is read.
    if (!user || !user->GameGrade || user->GameGrade->HasInfo || user->GameGrade->LastInfoRegData != 0) return -1;
    int highest = -1;
    // A grade that isn't a number counts as 0. Grades "1" and "3" give 3, a single unreadable one
    // gives 0, and no grade at all leaves -1.
    for (const auto& grade : OwnGrades()) highest = std::max(highest, ParseNumber<int>(grade.Grade).value_or(0));
    return highest;
}

}  // namespace game
