// A hook for changing a text according to its arguments. Set the callback to use it; code that fills a text may call
// TextReplaceParam first.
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
