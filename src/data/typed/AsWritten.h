// Makes a label show a player's text exactly as he wrote it: marks such as [b] or [url=...] have no effect in it.
//     lblMessage->text = name + ": " + Util::AsWritten(notice.Text);
#pragma once
#include <string>
#include <string_view>

namespace game::Util {

std::string AsWritten(std::string_view text);

}  // namespace game::Util
