/*
 * These functions build, address and send one call to the web application server and hand its
 * answer on. The constructors in WasCall.h call Fill before the record is written out, because
 * SetJson and the packed form freeze it into m_body. Send posts that body, parses the reply by
 * m_isPacked and passes it to the virtual Read, which stores the typed answer. Whatever goes wrong
 * ends up in m_why, which is empty again after a success.
 */
#include "platform/shop/WasCall.h"

#include "core/QDebug.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/Language.h"
#include "engine/WebRequest.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"

namespace game {

// The parameter only picks the overload; its value is never looked at. The table is built on the
// first call and shared afterwards.
const EnumNames& NamesOf(ErrorCode) {
    static const EnumNames names("ErrorCode", {{"ReadyStoreFalseAndTotalPackageCount", -3},
                                               {"TotalPackageCountZero", -2},
                                               {"ReadyStoreFalse", -1},
                                               {"Success", 0},
                                               {"GeneralError", 100},
                                               {"DBConnectionError", 101},
                                               {"SuccessSameData", 102}});
    return names;
}
const EnumNames& NamesOf(BannerShortcutsType) {
    static const EnumNames names("BannerShortcutsType", {{"NONE", 0}, {"SHORTCUT", 1}, {"CLOSE", 2}});
    return names;
}

// With the separator ';', "3; x;0;5" gives 3 and 5, and with withZero it gives 3, 0 and 5. Order
// and duplicates are kept.
std::vector<int> ParseKinds(std::string_view text, char separator, bool withZero) {
    std::vector<int> kinds;
    for (const std::string_view part : Split(text, separator)) {
        const auto kind = ParseNumber<int>(Trim(part));
        if (kind && *kind >= (withZero ? 0 : 1)) kinds.push_back(*kind);
    }
    return kinds;
}

// Works on the caller's copy of the record before it is serialised. An Unnamed request keeps just
// what its creator put in.
void WasCallBase::Fill(WasRequest& request, WasCaller caller) {
    if (caller == WasCaller::Unnamed) return;
    request.Platform = static_cast<int>(ZQCorvaneSettings::LAUNCH_STORE);
    request.Language = static_cast<int>(Language::Instance().GetLanguageCode());
    request.GameCode = ZQCorvaneSettings::GAME_CODE;
    request.CountryCode = ZQCorvaneSettings::CountryCode;
    // The player's ids stay as they were, 0 by default.
    if (caller == WasCaller::Anyone) return;
    request.ServerID = request.HomeServerID = static_cast<std::int16_t>(LocalData::ServerID);
    request.SN = LocalData::AccountNo;
    request.UserID = LocalData::UserID;
    // A developer's account name isn't a number.
    if (NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin) {
        // SN must have been set above, since it stands in for the account's number.
        request.UserKey = request.SN;
        return;
    }
    const std::string account = LocalData::AccountID;
    const auto key = ParseNumber<std::int64_t>(account);
    if (!key) QDebug::LogError("Can't covert UserKey. AccountID: {0}", account);
    // An account that isn't a number is logged, but the request still goes out, with the key 0.
    request.UserKey = key.value_or(0);
}

bool WasCallBase::UseBson() {
    return PaymentManager::Instance().Settings.UseBson;
}

// The record must be a JSON object, as the pointer from If is used unchecked. A CurCoinRequest
// starts with {"$types":{"WasServer.Common.CurCoinRequest":"1"},"$type":"1", and its own members
// follow.
void WasCallBase::SetJson(Json record, std::string_view type) {
    // The server recognises the record's class by these two members, so they come first.
    const std::string itsClass = "WasServer.Common." + std::string(type);
    Json::Object members{{"$types", Json::Object{{itsClass, "1"}}}, {"$type", "1"}};
    for (const auto& member : *record.If<Json::Object>()) members.push_back(member);
    m_body = Json(std::move(members)).Write();
}

// The coroutine uses the call's members across its waits, so the call must outlive it.
engine::Routine WasCallBase::Send() {
    if (m_caller != WasCaller::Unnamed && Util::BlockWasforInvasion(Util::WASBlockType::PAYMENTBASE)) {
        m_why = "the player is on another server";
        co_return;
    }
    if (S3URL::WasServerURL.empty()) {
        m_why = "no server is known yet";
        co_return;
    }
    const std::string url = S3URL::WasServerURL + "/" + m_api;
    QDebug::LogForce("{0} Web RequestOperation Request URL", url);
    for (int tries = 5; tries > 0; --tries) {
        auto request = engine::WebRequest::post(url, m_body, m_isPacked ? "application/bson" : "text/json");
        request.timeout = 60;
        if (PaymentManager::Instance().Settings.KeepAliveEnable) {
            request.headers.emplace_back("connection", "Keep-Alive");
            request.headers.emplace_back("keep-alive", "timeout=5, max=100");
        }
        co_await request.send();
        if (!request.ok()) {
            m_why = request.error();
            // Waits a frame before the next try, so that requests that fail at once don't use up
            // all tries within one frame.
            co_await engine::nextFrame();
            continue;
        }
        const Result<Json> json = m_isPacked ? Json::ParseMessagePack(request.text()) : Json::Parse(request.text());
        // Read gets only parsed values that aren't null. An unreadable answer isn't asked for
        // again: just failed requests reach the next try.
        const Result<> read = !json ? Failure{json.Why()} : json->IsNull() ? Error("nothing") : Read(*json);
        // This also clears the error that an earlier try left behind.
        m_why = read ? "" : read.Why();
        if (!read) QDebug::LogError("Json: {0}, Exception : {1}", m_api, m_why);
        co_return;
    }
    QDebug::LogError("{0} failed: {1}", m_api, m_why);
}

}  // namespace game
