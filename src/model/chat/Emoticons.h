// Which packs of stickers the player may send. Two are for everybody, others are bought or come with a hero.
#pragma once
#include <cstdint>
#include <string_view>

namespace game::Util {

bool OwnEmoticon(std::int32_t group);
bool CanSendEmoji(std::string_view text);  // checks only the first sticker in the text

}  // namespace game::Util
