/*
 * Turns ids into readable texts and reads ids from text. The ToString functions differ in which of
 * the three stored numbers, and which values derived from the id, they show. ToStringObjID writes
 * just the three numbers, in a form that ConvertToObjID can split again. Bad text raises no error:
 * what can't be read becomes 0 or, in a list, may drop the id.
 */
#include "core/ObjID.h"

#include <ostream>

#include "core/EnumNames.h"
#include "core/containers/HashCombine.h"
#include "core/text/Number.h"
#include "core/text/Text.h"

namespace game {

std::int32_t ObjID::GetHashCode() const {
    const std::uint64_t hash = HashCombine().Combine(m_identifier).Combine(m_second).Combine(m_third).Result();
    // Folds the upper half into the lower, so that all 64 bits affect the 32-bit result. The shift
    // binds tighter than the xor.
    return static_cast<std::int32_t>(hash ^ hash >> 32);
}

static std::string Text(std::uint64_t number) {
    return std::to_string(number);
}

// A buff property's category tells what the buff changes, its kind for which category of objects.
static std::string BuffEffectText(const ObjID& id) {
    return EnumText(id.Category<EnumBuffCategory>()) + "." + EnumText(static_cast<EnumCategory>(id.KIND()));
}

std::string ObjID::ToString() const {
    return ToStringQDT() + "/ cid " + Text(m_identifier) + "/ dbid " + Text(m_second) + "/ resv " + Text(m_third);
}

std::string ObjID::ToStringQDT() const {
    return "(" + EnumText(Category()) + "." + Text(KIND()) + ";" + std::to_string(Value1()) + ";" +
           std::to_string(Value2()) + ")";
}

std::string ObjID::ToStringBuff() const {
    return "(" + BuffEffectText(*this) + ";" + EnumText(GetOperator()) + ";" + std::to_string(GetValue()) + ")";
}

std::string ObjID::ToStringID() const {
    return "cid " + Text(m_identifier) + "/ dbid " + Text(m_second) + "/ r " + Text(m_third);
}

std::string ObjID::ToStringObjID() const {
    return "(" + Text(m_identifier) + ";" + Text(m_second) + ";" + Text(m_third) + ");";
}

std::string ObjID::ToStringContentID() const {
    return ToStringContentIDSimple() + "/ cid " + Text(m_identifier);
}

std::string ObjID::ToStringBuffEffectID() const {
    return "(" + BuffEffectText(*this) + ")/ cid " + Text(m_identifier);
}

std::string ObjID::ToStringContentIDSimple() const {
    return "(" + EnumText(Category()) + "." + Text(KIND()) + ")";
}

std::string ObjID::ToStringDatabaseID() const {
    return "dbid " + Text(m_second);
}

// Tries unsigned first: an id may use all 64 bits, and a value may be negative.
static std::optional<std::uint64_t> ParseWord(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+')) text.remove_prefix(1);
    if (const auto word = ParseNumber<std::uint64_t>(text)) return word;
    // A negative number wraps around to the unsigned one with the same bits: "-1" becomes
    // 18446744073709551615.
    return ParseNumber<std::int64_t>(text);
}

static std::vector<std::optional<std::uint64_t>> ParseWords(std::string_view text) {
    constexpr std::string_view kSeparators = "(){}[].,:;|";
    std::vector<std::optional<std::uint64_t>> words;
    while (true) {
        const std::size_t start = text.find_first_not_of(kSeparators);
        if (start == text.npos) return words;
        text.remove_prefix(start);
        const std::string_view part = text.substr(0, text.find_first_of(kSeparators));
        // A run of separators counts as one, so an empty field vanishes and later words move up:
        // "7;;9" gives 7 and 9. A part that isn't a number keeps its place as an empty entry.
        words.push_back(ParseWord(part));
        text.remove_prefix(part.size());
    }
}

ObjID ObjID::ConvertToObjID(std::string_view text) {
    auto words = ParseWords(text);
    // Adds empty entries, which become 0, or drops what goes beyond three: "7;8" gives 7, 8 and 0.
    words.resize(3);
    return ObjID(words[0].value_or(0), words[1].value_or(0), words[2].value_or(0));
}

std::vector<ObjID> ObjID::ConvertToObjIDs(std::string_view text) {
    auto words = ParseWords(text);
    // Rounds up to whole triples, so that i + 2 stays in range below: 4 words become (4 + 2) / 3 *
    // 3 = 6.
    words.resize((words.size() + 2) / 3 * 3);
    std::vector<ObjID> ids;
    for (std::size_t i = 0; i < words.size(); i += 3) {
        // A triple whose first word can't be read is skipped whole, while a bad second or third
        // word only becomes 0.
        if (words[i]) ids.emplace_back(*words[i], words[i + 1].value_or(0), words[i + 2].value_or(0));
    }
    return ids;
}

std::ostream& operator<<(std::ostream& out, const ObjID& id) {
    return out << id.ToString();
}

}  // namespace game
