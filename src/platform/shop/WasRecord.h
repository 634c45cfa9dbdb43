// What all records of the web application server have in common. Members have the server's names and order: JSON names
// them, but MessagePack numbers them. A member that is inserted between others breaks every MessagePack answer.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/text/JsonRecord.h"

namespace game {

enum class ErrorCode : int {
    ReadyStoreFalseAndTotalPackageCount = -3,  // these three are the client's own, for its messages
    TotalPackageCountZero = -2,
    ReadyStoreFalse = -1,
    Success = 0,
    GeneralError = 100,
    DBConnectionError = 101,
    SuccessSameData = 102
};
const EnumNames& NamesOf(ErrorCode);

struct WasRequest {  // who asks, and from where; WasCall fills it
    std::int64_t UserID = 0;
    std::int16_t ServerID = 0, HomeServerID = 0, AwayServerID = 0;
    int Platform = 0;
    std::int64_t UserKey = 0;
    int GameCode = 0;
    std::int64_t SN = 0;
    int Language = 0, ClientBuildType = 0;
    std::string CountryCode;
    std::optional<std::string> ProductListHashCode;  // of the client's catalogue, for calls that need it
    JSON_RECORD(UserID, ServerID, HomeServerID, AwayServerID, Platform, UserKey, GameCode, SN, Language,
                ClientBuildType, CountryCode, ProductListHashCode)
    bool IsClone() const { return ServerID >= 1 && AwayServerID == ServerID; }
};
struct WasResponse {
    ErrorCode ResultCode{};
    std::int64_t CurCoin = 0;  // the player's coins; -1: not reported
    int PayingLv = 0;
    JSON_RECORD(ResultCode, CurCoin, PayingLv)
};

// A list that skips elements that can't be read, instead of failing as a whole.
template <class T>
struct WasList : std::vector<T> {
    using std::vector<T>::vector;
};
template <class T>
Result<> ReadJson(const Json& json, WasList<T>& list) {
    if (json.IsNull()) return {};
    const auto* const values = json.If<Json::Array>();
    if (!values) return Error("no array");
    for (const Json& value : *values) {
        T item{};
        const Result<> read = ReadJson(value, item);
        if (!read) LogJsonFailure(typeid(T), read.Why());
        if (read && !value.IsNull()) list.push_back(std::move(item));
    }
    return {};
}

// Parses the numbers above 0 in a list like "3;5;", and skips everything else.
std::vector<int> ParseKinds(std::string_view text, char separator = ';', bool withZero = false);

}  // namespace game
