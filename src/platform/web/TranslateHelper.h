// Translates what other players wrote into the player's language, by a table of common phrases or a web service.
//     TranslateHelper::Instance().Translate(mail.GetContents(), {this, &GUI_X::OnTranslated});
#pragma once
#include <string>
#include <string_view>

#include "core/TMonoSingleton.h"
#include "engine/Callable.h"

namespace game {

struct TransData {
    std::string srcLanguage;  // as detected by the service; empty for a common phrase
    std::string dstText, dstLanguage;
};

class TranslateHelper final : public TMonoSingleton<TranslateHelper> {
public:
    static std::string GetTranslateCode();  // code of the player's language, "en"; empty: can't be translated into
    static bool CanExecTranslate() { return !GetTranslateCode().empty(); }
    static bool IsWorthIt(std::string_view text);  // false for numbers, signs and "zzzz", which need no translation

    // The callback isn't called when there is nothing to translate, or the service fails.
    using OnTranslated = engine::Callable<void(const TransData&)>;
    void Translate(std::string_view text, OnTranslated callback);

private:
    engine::Routine Ask(std::string text, std::string language, OnTranslated callback);
};

}  // namespace game
