/*
 * Looks up the words of table cells in the enums and parses their numbers. For an object id,
 * FindContentObjIDType first finds the enum, which is then passed to GetCategoryEnum for the name
 * and to GetKIND for the kind. Two limits keep the log short: a counter in Seek and the last line
 * remembered by LogOnce. Both are shared by all threads.
 */
#include "data/loading/IParamConverter.h"

#include <atomic>
#include <mutex>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/loading/Parser.h"

namespace game::IParamConverter {

static bool LooksLikeNumber(std::string_view text) {
    return !text.empty() && (text[0] == '-' || (text[0] >= '0' && text[0] <= '9'));
}

template <class Category>
static std::uint32_t Seek(std::string_view name) {
    constexpr int kMaxLogCount = 11;
    // Each enum type has its own instance of this template and so its own counter.
    static std::atomic<int> misses = 0;
    if (const auto category = ParseEnum<Category>(name)) return static_cast<std::uint32_t>(*category);
    // Logs ten misses: the eleventh raises the counter to 11 and fails the second test. From then
    // on the first test stops the counting, so the counter can't overflow.
    if (misses < kMaxLogCount && ++misses < kMaxLogCount) QDebug::LogError("Key '{0}' is not found", name);
    return 0;
}

std::uint32_t SeekCategory(std::string_view name) {
    return Seek<EnumCategory>(name);
}
std::uint32_t SeekBuffCategory(std::string_view name) {
    return Seek<EnumBuffCategory>(name);
}
std::uint32_t SeekMissionCategory(std::string_view name) {
    return Seek<EnumMissionCategory>(name);
}
std::uint32_t SeekBattleCategory(std::string_view name) {
    return Seek<EnumBattleCategory>(name);
}

std::optional<std::int64_t> GetValue(std::string_view text) {
    text = Trim(text);
    // "+5" is read as 5.
    if (text.starts_with('+')) text.remove_prefix(1);
    if (const auto number = ParseNumber<std::int64_t>(text)) return number;
    const auto keyword = ParseEnum<EnumBuffOperator>(text);
    // These two are names of the enum but not valid as values, so they count as unreadable.
    if (!keyword || *keyword == EnumBuffOperator::NONE || *keyword == EnumBuffOperator::PRICE) return std::nullopt;
    return static_cast<std::int64_t>(*keyword);
}

std::optional<EnumDayOfWeek> GetDayOfWeek(std::string_view text) {
    text = Trim(text);
    if (const auto number = ParseNumber<std::int32_t>(text)) return static_cast<EnumDayOfWeek>(*number);
    constexpr std::string_view kDays[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
    for (int day = 0; day < 7; ++day) {
        // Equal length turns the prefix test into a comparison of whole words. "Mon" doesn't match
        // "Monday" here and is left to ParseEnum below. The position in the list becomes the enum
        // value, so the enum has to count from Sunday as 0.
        if (text.size() == kDays[day].size() && StartsWithIgnoringCase(text, kDays[day])) {
            return static_cast<EnumDayOfWeek>(day);
        }
    }
    return ParseEnum<EnumDayOfWeek>(text);
}

// Whole columns tend to have the same error, so a line that repeats the last one isn't logged.
static void LogOnce(std::string line) {
    static std::mutex mutex;
    static std::string s_last_err;
    // The place stays out of the comparison. Otherwise the same error in the next row would look
    // like a new one.
    const std::string place = Parser::PlaceText();
    {
        // The lock covers only the comparison, so threads don't wait for each other's logging.
        const std::lock_guard lock(mutex);
        if (s_last_err == line) return;
        s_last_err = line;
    }
    QDebug::LogError(line + place);
}

const EnumNames* FindContentObjIDType(std::string_view type) {
    if (type.find("Category") != type.npos) {
        if (const EnumNames* const names = EnumNames::Find(type)) return names;
    }
    LogOnce("Key '" + std::string(type) + "'is not found");
    return nullptr;
}

std::uint32_t GetCategoryEnum(const EnumNames& type, std::string_view name) {
    // A name that starts with a digit or a minus isn't looked up: "3" gives 0 and a line in the
    // log.
    if (!LooksLikeNumber(name)) {
        if (const auto category = type.Value(name)) return static_cast<std::uint32_t>(*category);
    }
    LogOnce("Key '" + std::string(type.Type()) + "' : " + std::string(name) + " is not found");
    return 0;
}

std::optional<std::uint64_t> GetKIND(const EnumNames& type, std::string_view text) {
    if (const auto number = ParseNumber<std::uint64_t>(text)) return number;
    // A number is accepted for every type, a name only for buffs. Nothing is logged here, so the
    // caller has to report a missing kind.
    if (type.Type() != "EnumBuffCategory") return std::nullopt;
    const auto category = ParseEnum<EnumCategory>(text);
    return category ? std::optional<std::uint64_t>(static_cast<std::uint32_t>(*category)) : std::nullopt;
}

}  // namespace game::IParamConverter
