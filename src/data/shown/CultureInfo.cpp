/*
 * Asks ICU for the group and decimal separators of a language and keeps them for later calls. The
 * first use makes them from the name that was set, or from the device's language if that name is
 * empty. Setting a name only drops the kept result, and the next use makes a new one.
 */
#include "data/shown/CultureInfo.h"

#include <unicode/uloc.h>
#include <unicode/unum.h>

#include <memory>
#include <optional>

#include "core/text/Text.h"
#include "data/shown/Language.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"

namespace game::Util {

// Empty until it is needed. SetCultureInfoName destroys the value, so a reference from
// CurrentCultureInfo must not be kept across that call.
static std::optional<CultureInfo> s_culture;
static std::string s_cultureInfoName;

static std::string Symbol(const UNumberFormat* format, UNumberFormatSymbol symbol) {
    UErrorCode error = U_ZERO_ERROR;
    char16_t text[8];
    // A symbol longer than the buffer makes ICU report an error, which ends as an empty string.
    // One that just fills it has no terminator, hence the explicit length.
    const auto length = unum_getSymbol(format, symbol, text, std::size(text), &error);
    return U_SUCCESS(error) ? FromUtf16({text, static_cast<std::size_t>(length)}) : std::string();
}

static CultureInfo Make(const std::string& name) {
    UErrorCode error = U_ZERO_ERROR;
    char locale[ULOC_FULLNAME_CAPACITY];
    // We always write Latin digits, so these are the separators that go with them, even in Arabic.
    uloc_forLanguageTag((name + "-u-nu-latn").c_str(), locale, sizeof locale, nullptr, &error);
    const std::unique_ptr<UNumberFormat, void (*)(UNumberFormat*)> format(
        unum_open(UNUM_DECIMAL, nullptr, 0, locale, nullptr, &error), unum_close);
    // ICU calls do nothing once the error is set, so this one check covers the locale conversion
    // as well.
    if (U_FAILURE(error)) return {};
    // For an unknown language, unum_open falls back to that of whoever started the program.
    const std::string_view found = unum_getLocaleByType(format.get(), ULOC_VALID_LOCALE, &error);
    // Only the language is compared: "ko_KR" is cut to "ko", which begins "ko-KR". If ICU answered
    // "en_US" instead, the default separators are used.
    if (!name.starts_with(found.substr(0, found.find('_')))) return {};
    return {Symbol(format.get(), UNUM_GROUPING_SEPARATOR_SYMBOL), Symbol(format.get(), UNUM_DECIMAL_SEPARATOR_SYMBOL)};
}

const CultureInfo& CurrentCultureInfo() {
    if (!s_culture) {
        const auto* const device = COMMON_LANGUAGE_INFO::Instance().GetTABLE(Language::GetSystemLanguageEnum());
        s_culture = Make(s_cultureInfoName.empty() && device ? std::string(device->TRANS_CODE) : s_cultureInfoName);
    }
    return *s_culture;
}

void SetCultureInfoName(std::string_view cultureInfoName) {
    s_cultureInfoName = cultureInfoName;
    s_culture.reset();
}

}  // namespace game::Util
