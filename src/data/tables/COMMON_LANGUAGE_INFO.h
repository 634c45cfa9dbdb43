// The languages that the client offers, with font, culture and web pages of each.
#pragma once
#include <string>

#include "data/tables/base/COMMON_LANGUAGE_INFO.h"
#include "engine/SystemLanguage.h"

namespace game {

struct LanguageRow : gen::COMMON_LANGUAGE_INFO_TABLE {
    bool IsUsable() const;  // in this build
};

class COMMON_LANGUAGE_INFO final : public gen::COMMON_LANGUAGE_INFO<LanguageRow> {
public:
    using gen::COMMON_LANGUAGE_INFO<LanguageRow>::GetTABLE;
    const LanguageRow* GetTABLE(eLANGUAGE_CODE code) const { return GetTABLE(static_cast<std::int64_t>(code)); }
    const LanguageRow* GetTABLE(std::string_view name) const;  // "ENG", in any letter case, or "2"

    std::string GetSystemLanguage(engine::SystemLanguage device) const;  // "ENG"; empty when it isn't offered
    bool IsUsableLanguage(std::string_view name) const;
};

}  // namespace game
