// The language that the player reads.
#pragma once
#include <string>

#include "core/EnumsFwd.h"
#include "core/TSingleton.h"

namespace game {

class Language final : public TSingleton<Language> {
public:
    eLANGUAGE_CODE GetLanguageCode() const;
    static std::string GetLanguageFolder(eLANGUAGE_CODE code);  // "language/eng/"; empty for none

private:
    friend TSingleton;
    Language() = default;
};

}  // namespace game
