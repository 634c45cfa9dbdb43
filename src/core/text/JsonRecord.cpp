/*
 * Holds the parts of the JSON code that need no template: times as text, the repair of quoted
 * objects, and the failure log. ReadJson and ToJson use the two time functions for DateTime
 * members. JsonToObject turns to UndoJsonQuotes only after a first reading has failed, tries its
 * forms in order, and logs the first failure if none fits.
 */
#include "core/text/JsonRecord.h"

#include <array>
#include <cstdio>

#include "core/QDebug.h"
#include "engine/ClassTable.h"

namespace game {

std::string WriteJsonTime(DateTime time) {
    // Rounding down rather than towards zero keeps the clock part positive before 1970: -500 ms
    // becomes 1969-12-31T23:59:59.500Z.
    const auto day = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss clock(time - day);
    std::array<char, 40> text;
    const int length =
        std::snprintf(text.data(), text.size(), "%04d-%02u-%02uT%02d:%02d:%02d.%03dZ", static_cast<int>(date.year()),
                      static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()),
                      static_cast<int>(clock.hours().count()), static_cast<int>(clock.minutes().count()),
                      static_cast<int>(clock.seconds().count()), static_cast<int>(clock.subseconds().count()));
    return std::string(text.data(), static_cast<std::size_t>(length));
}

// The servers write UTC; some leave out the fraction, the "Z" or both.
std::optional<DateTime> ReadJsonTime(std::string_view text) {
    constexpr std::size_t kToSeconds = 19;
    if (text.size() < kToSeconds) return std::nullopt;
    const auto number = [&](std::size_t at, std::size_t length) {
        // substr throws when its start lies past the end, so a short rest such as "+09" yields an
        // empty piece here, which ParseNumber refuses.
        return ParseNumber<unsigned>(text.substr(std::min(at, text.size()), length));
    };
    const auto year = number(0, 4), month = number(5, 2), day = number(8, 2);
    const auto hours = number(11, 2), minutes = number(14, 2), seconds = number(17, 2);
    if (!year || !month || !day || !hours || !minutes || !seconds) return std::nullopt;
    const std::chrono::year_month_day date(std::chrono::year(static_cast<int>(*year)), std::chrono::month(*month),
                                           std::chrono::day(*day));
    if (!date.ok() || *hours > 23 || *minutes > 59 || *seconds > 59) return std::nullopt;

    DateTime time = std::chrono::sys_days(date) + std::chrono::hours(*hours) + std::chrono::minutes(*minutes) +
                    std::chrono::seconds(*seconds);
    // The lambda holds text by reference, so from here its positions count from the rest after the
    // seconds.
    text.remove_prefix(kToSeconds);
    TimeSpan place = 100ms;
    if (text.starts_with('.')) text.remove_prefix(1);
    // place goes 100, 10, 1 and then 0 ms, so ".1234567" adds 123 ms and further digits add
    // nothing.
    for (; !text.empty() && text[0] >= '0' && text[0] <= '9'; text.remove_prefix(1), place /= 10)
        time += place * (text[0] - '0');
    if (text.empty() || text == "Z") return time;
    const auto zoneHours = number(1, 2), zoneMinutes = number(4, 2);
    if (text.size() != 6 || !zoneHours || !zoneMinutes || (text[0] != '+' && text[0] != '-')) return std::nullopt;
    // A zone ahead of UTC is subtracted: 09:00 at "+09:00" is 00:00 UTC.
    const TimeSpan ahead = std::chrono::hours(*zoneHours) + std::chrono::minutes(*zoneMinutes);
    return text[0] == '+' ? time - ahead : time + ahead;
}

static std::string Replace(std::string text, std::string_view from, std::string_view to) {
    // The search goes on behind the inserted text, so four quotes become two, not one. An empty
    // from would never end the loop.
    for (auto at = text.find(from); at != text.npos; at = text.find(from, at + to.size()))
        text.replace(at, from.size(), to);
    return text;
}

std::vector<std::string> UndoJsonQuotes(std::string_view text) {
    std::string bare(text);
    for (const char brace : {'{', '['}) bare = Replace(std::move(bare), std::string{'"', brace}, {&brace, 1});
    for (const char brace : {'}', ']'}) bare = Replace(std::move(bare), std::string{brace, '"'}, {&brace, 1});
    // The first form leaves doubled quotes alone, as they may be empty strings; the second turns
    // {""a"":1} into {"a":1}.
    return {bare, Replace(bare, "\"\"", "\"")};
}

// The text itself isn't logged, since some texts contain passwords.
void LogJsonFailure(const std::type_info& record, const std::string& why) {
    QDebug::LogError("Json: {0}, Exception : {1}", engine::plainName(record), why);
}

}  // namespace game
