// What a player wrote, so that a label shows it letter by letter: marks such as [b] or [url=...] do nothing in it.
//     lblMessage->text = name + ": " + Util::AsWritten(notice.Text);
#pragma once
#include <string>
#include <string_view>

namespace game::Util {

std::string AsWritten(std::string_view text);

}  // namespace game::Util
