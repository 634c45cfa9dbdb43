#include "platform/patch/Util.h"

#include <algorithm>

#include "core/crypto/Cipher.h"
#include "core/text/Number.h"
#include "core/text/Text.h"

namespace game::QPatch::Util {

Result<std::string> GetMD5(const std::string& path) {
    const Result<std::string> digest = DigestOfFile("MD5", path);
    if (!digest) return Failure{digest.Why()};
    return ToHex(*digest);
}

static std::string_view Before(std::string_view text, std::string_view mark) {
    return text.substr(0, text.find(mark));
}
static std::string_view After(std::string_view text, std::string_view mark) {
    const auto found = text.find(mark);
    return found == text.npos ? "" : text.substr(found + mark.size());
}

std::string GetPackTitle(std::string_view packName) {
    const std::string name = ToLower(packName.substr(packName.rfind('/') + 1));
    return std::string(Before(Before(name, ".zip"), ","));
}
bool IsPrepack(std::string_view packName) {
    return packName.find("pre") != packName.npos;
}

float GetPackStartVersion(std::string_view packName) {
    const std::string title = GetPackTitle(packName);
    std::string_view version = Before(title, "_");
    if (IsPrepack(version)) version.remove_prefix(3);
    return ParseNumber<float>(version).value_or(0);
}
float GetPackEndVersion(std::string_view packName) {
    const std::string title = GetPackTitle(packName);
    return ParseNumber<float>(Before(Before(After(title, "_"), "["), "(")).value_or(0);
}
int GetPackLevel(std::string_view packName) {
    const std::string title = GetPackTitle(packName);
    const std::string_view level = Before(After(title, "["), "]");
    return level.empty() ? GetPackLangCode(packName) : ParseNumber<int>(level).value_or(-1);
}
int GetPackLangCode(std::string_view packName) {
    const std::string title = GetPackTitle(packName);
    return ParseNumber<int>(Before(After(title, "("), ")")).value_or(-1);
}

}  // namespace game::QPatch::Util
