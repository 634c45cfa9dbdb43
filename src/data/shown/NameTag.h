// Names as players read them: with level, guild, and colours that tell the player's own from others.
//     lblName->text = Util::MakeNameTagText("12", guildNick, name);                                "Lv.12 [ABC]Kim"
//     lblName->text = Util::MakeNameTagText("", guildNick, name, TagLook{EnumNameTagType::Field, target});
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/text/Format.h"
#include "data/shown/FontColor.h"

namespace engine {
class Sprite;
}

namespace game {

enum class EnumNameTagType { UI_01, UI_02, UI_03, UI_04, Field, Field_UI, Battle, ToastMessage };  // where it is shown
enum class EnumNameTagTarget { Default, Me, Ally, Enemy, AIUser, Enemy_Away };                     // whose it is
enum class EnumNameTagUIKind { Name, Level, LevelBG };

struct TagLook {
    EnumNameTagType type = EnumNameTagType::UI_01;
    EnumNameTagTarget target = EnumNameTagTarget::Default;
    bool operator==(const TagLook&) const = default;
};

namespace Util {

struct TagUIData {
    FONT_COLOR LabelColor_Name, LabelColor_Level;
    std::string_view LevelBG;  // a sprite key
};
const TagUIData* FindTagUIData(const TagLook& look);
FONT_COLOR GetTagLabelColor(const TagLook& look = {}, EnumNameTagUIKind kind = EnumNameTagUIKind::Name);

// Without `look`, the text has no colours.
std::string MakeTextLevelTagOnly(std::string_view level, std::optional<TagLook> look = {});      // 12
std::string MakeTextLevelTagFullOnly(std::string_view level, std::optional<TagLook> look = {});  // Lv.12
std::string MakeTextGuildNickTagOnly(std::string_view nick, std::optional<TagLook> look = {});   // [ABC]
std::string MakeTextNameTagOnly(std::string_view name, std::optional<TagLook> look = {});        // Kim
// Empty parts are left out.
std::string MakeNameTagText(std::string_view level, std::string_view guildNick, std::string_view name,
                            std::optional<TagLook> look = {});

void SpriteToLevelBG(engine::Sprite* target, const TagLook& look);

// ownerIndex 1: in orange, 2: in green.
std::string GetTextGuildName(std::string_view guildNick, std::string_view name, int ownerIndex = 0);
std::string GetTextGuildNameColor(std::string_view guildNick, std::string_view name,
                                  FONT_COLOR color = FONT_COLOR::COLOR_END_DONT_USE);

std::string GetDefaultGuildRankName(std::int64_t rank);  // for guilds that haven't named their ranks

enum class LevelColor { Plain, Orange };
std::string GetTextLevel(const FormatArgument& level);  // Lv.12
std::string GetTextLevelName(const FormatArgument& level, std::string_view name, LevelColor color = LevelColor::Plain);
std::string GetTextPosition(const FormatArgument& x, const FormatArgument& y);  // X:3, Y:4
std::string GetTextDistance(const FormatArgument& kilometers);                  // 5km

}  // namespace Util
}  // namespace game
