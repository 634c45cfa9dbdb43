// A place for whoever wants to change texts by what is to be put into them: he sets the callback, and who fills a text
// may offer it there first.
//     Util::CallBack_TextReplaceParam = [](std::string& text, std::span<const FormatArgument> param) { … };
#pragma once
#include <functional>
#include <span>

#include "core/text/Format.h"

namespace game::Util {

inline std::function<void(std::string& text, std::span<const FormatArgument> param)> CallBack_TextReplaceParam;

inline void TextReplaceParam(std::string& text, std::span<const FormatArgument> param) {
    if (CallBack_TextReplaceParam) CallBack_TextReplaceParam(text, param);
}

}  // namespace game::Util
