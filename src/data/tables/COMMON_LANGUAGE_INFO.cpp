/*
 * Maps device languages and typed names to language rows, and picks by build which of two flags
 * makes a row usable.
 */
#include "data/tables/COMMON_LANGUAGE_INFO.h"

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/system/BuildKind.h"
#include "core/text/Number.h"

namespace game {

bool LanguageRow::IsUsable() const {
    return Util::IsLIVE() ? LANGUAGE_USE_LIVE != 0 : LANGUAGE_USE_QA != 0;
}

std::string COMMON_LANGUAGE_INFO::GetSystemLanguage(engine::SystemLanguage device) const {
    for (const LanguageRow& row : GetTABLE()) {
        if (!row.IsUsable() || row.LANGUAGE_ENGINESYSTEM != static_cast<int>(device)) continue;
        // The first usable match decides: if its name is no eLANGUAGE_CODE, the result is empty
        // and later rows aren't tried.
        const auto code = ParseEnum<eLANGUAGE_CODE>(row.LANGUAGE_NAME);
        return code ? std::string(EnumName(*code)) : std::string();
    }
    return {};
}

const LanguageRow* COMMON_LANGUAGE_INFO::GetTABLE(std::string_view name) const {
    if (const auto code = ParseEnum<eLANGUAGE_CODE>(name)) return GetTABLE(*code);
    // Reached only by text that isn't a code; the result is null when it is no number either.
    const auto number = ParseNumber<std::int64_t>(name);
    return number ? GetTABLE(*number) : nullptr;
}

bool COMMON_LANGUAGE_INFO::IsUsableLanguage(std::string_view name) const {
    const LanguageRow* const row = GetTABLE(name);
    return row && row->IsUsable();
}

}  // namespace game
