/*
 * Turns values into text, encrypts key and text separately and puts them into the phone's store;
 * reading takes the same way back. Every access goes through `Store`, which first checks that the
 * store belongs to the current cipher key. The typed functions all build on `GetData`, `GetString`
 * and `SetData`. Only the plain text functions skip the encryption, for the key as well as for the
 * value.
 */
#include "data/local/PlayerPrefsX.h"

#include <stdexcept>

#include "core/EnumNames.h"
#include "core/containers/HashMap.h"
#include "core/text/Base64.h"
#include "core/text/Text.h"
#include "data/local/Encryption.h"
#include "engine/Preferences.h"

namespace game::PlayerPrefsX {

// Returns the phone's store after checking that it was written with our cipher key.
static engine::Preferences& Store() {
    // This key is stored unencrypted, so that the check is found whichever cipher key wrote it.
    // Don't use it with `SetPlainText`: the check would be overwritten and later calls would
    // throw.
    static constexpr std::string_view kCheckKey = "cipher";
    static const std::string check = Encryption::Encrypt("the cipher of these settings");
    engine::Preferences& store = engine::preferences();
    const std::string found = store.get(kCheckKey);
    // True at the first use and again after `DeleteAll`, which removes the check with everything
    // else.
    if (found.empty()) {
        store.set(kCheckKey, check);
    } else if (found != check) {
        // Thrown before the caller reads or writes anything, so values of the two keys never mix.
        throw std::runtime_error("The player's settings were written with another key; they are left as they are.");
    }
    return store;
}

// Cached, since encrypting a key takes longer than all the rest of a write.
static const std::string& StoreKey(std::string_view key) {
    // Entries can't go stale, because the same text is always encrypted to the same result.
    // Lookups in the store depend on that too.
    static HashMap<std::string, std::string> enciphered;
    const auto known = enciphered.find(key);
    return known != enciphered.end() ? known->second : enciphered.emplace(key, Encryption::Encrypt(key)).first->second;
}

std::optional<std::string> GetData(std::string_view key) {
    const std::string stored = Store().get(StoreKey(key));
    // The caller can't tell a missing value from one that can't be decrypted; `IsStored` can.
    return stored.empty() ? std::nullopt : Encryption::Decrypt(stored);
}
std::string GetString(std::string_view key, std::string_view defaultValue) {
    return GetData(key).value_or(std::string(defaultValue));
}
std::int32_t GetEnumValue(std::string_view key, const EnumNames& names, std::int32_t defaultValue) {
    const std::string text = GetString(key);
    if (text.empty()) return defaultValue;
    // Names come first, then plain numbers. A number is returned even if the enum has no name for
    // it, so callers must expect values outside the named ones.
    if (const auto named = names.Value(text)) return *named;
    if (const auto number = ParseData<std::int32_t>(text)) return *number;
    QDebug::LogError("Can't parse the type. {0} has no {1}", names.Type(), text);
    return defaultValue;
}

void SetData(std::string_view key, const FormatArgument& value) {
    // Numbers, enums and joined lists all end up here as one text, so the store keeps no type.
    Store().set(StoreKey(key), Encryption::Encrypt(*value.Text("")));
}

bool HasKey(std::string_view key) {
    return !GetString(key).empty();
}
bool IsStored(std::string_view key) {
    return Store().has(StoreKey(key));
}
void DeleteKey(std::string_view key) {
    Store().remove(StoreKey(key));
}
// `Store` checks the cipher key here as well, so settings written with another key aren't deleted
// but cause an exception.
void DeleteAll() {
    Store().removeAll();
}

// One bad part rejects the whole list: "1,x,3" gives an empty list, not 1 and 3. Otherwise later
// numbers would move to wrong places, for example in a color.
template <class T>
static std::vector<T> GetNumbers(std::string_view key) {
    const std::string text = GetString(key);
    std::vector<T> numbers;
    for (const std::string_view part : text.empty() ? std::vector<std::string_view>() : Split(text, ',')) {
        const auto number = ParseData<T>(part);
        if (!number) {
            QDebug::LogError("{0} holds no list of numbers", key);
            return {};
        }
        numbers.push_back(*number);
    }
    return numbers;
}
std::vector<std::int32_t> GetIntArray(std::string_view key) {
    return GetNumbers<std::int32_t>(key);
}
std::vector<std::int64_t> GetInt64Array(std::string_view key) {
    return GetNumbers<std::int64_t>(key);
}
std::vector<std::string> GetStringArray(std::string_view key, char delimiter) {
    const std::string text = GetString(key);
    if (text.empty()) return {};
    const auto parts = Split(text, delimiter);
    // The parts are views into `text`, so they are copied before it goes out of scope.
    return {parts.begin(), parts.end()};
}

// The order of the numbers is the stored format and must match `GetColor`; the same holds for
// vectors.
void SetData(std::string_view key, const engine::Color& color) {
    SetData(key, std::vector{color.r, color.g, color.b, color.a});
}
void SetData(std::string_view key, const engine::Vec3& vector) {
    SetData(key, std::vector{vector.x, vector.y, vector.z});
}
std::optional<engine::Color> GetColor(std::string_view key) {
    const auto parts = GetNumbers<float>(key);
    // Fewer than four numbers, which includes a missing or unreadable list, give nothing. Further
    // ones are ignored.
    if (parts.size() < 4) return std::nullopt;
    return engine::Color{parts[0], parts[1], parts[2], parts[3]};
}
std::optional<engine::Vec3> GetVector3(std::string_view key) {
    const auto parts = GetNumbers<float>(key);
    if (parts.size() < 3) return std::nullopt;
    return engine::Vec3(parts[0], parts[1], parts[2]);
}

std::string GetPlainText(std::string_view key) {
    const std::string stored = Store().get(key);
    const Result<std::string> text = FromBase64(stored);
    // A text that isn't Base64 is returned as it is stored.
    return text ? *text : stored;
}
void SetPlainText(std::string_view key, std::string_view text) {
    // Since the key isn't encrypted, `GetData`, `HasKey` and `DeleteKey` don't find this value
    // under the same name.
    Store().set(key, ToBase64(text));
}

}  // namespace game::PlayerPrefsX
