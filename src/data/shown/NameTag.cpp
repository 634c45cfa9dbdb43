/*
 * Builds the strings that show a player's level, guild nick and name, with BBCode colours on
 * request. The colours and level backgrounds come from one constant table, searched by where the
 * tag is shown and whose it is. The small makers for a single part each look up their own colour,
 * and MakeNameTagText joins their results. The guild name functions reuse it without a look and
 * then colour the whole text at once. Nothing here keeps state, so the calls can come in any
 * order.
 */
#include "data/shown/NameTag.h"

#include <algorithm>

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/typed/AsWritten.h"

namespace game::Util {

struct TagRow {
    TagLook look;
    TagUIData data;
};
using enum EnumNameTagType;
using enum EnumNameTagTarget;
using enum FONT_COLOR;
// A row's look is matched as a whole, so each pair should occur once: the first match wins. Name
// and level colours are separate columns; {Field, Me} gives an orange name beside a white level.
constexpr TagRow kTags[] = {
    {{UI_01, Default}, {WHITE_1, WHITE_1, ""}},
    {{UI_02, Default}, {WHITE_1, WHITE_1, ""}},
    {{UI_02, Me}, {ORANGE_1, ORANGE_1, ""}},
    {{UI_03, Default}, {ORANGE_1, ORANGE_1, ""}},
    {{UI_04, Default}, {WHITE_1, ORANGE_1, ""}},
    {{Field, Default}, {WHITE_1, WHITE_1, "SPR_FIELD_LEVEL_BG_GRAY"}},
    {{Field, Me}, {ORANGE_1, WHITE_1, "SPR_FIELD_LEVEL_BG_GREEN"}},
    {{Field, Ally}, {GREEN_1, WHITE_1, "SPR_FIELD_LEVEL_BG_GRAY"}},
    {{Field, Enemy}, {WHITE_1, WHITE_1, "SPR_FIELD_LEVEL_BG_RED"}},
    {{Field, AIUser}, {ORANGE_2, WHITE_1, "SPR_FIELD_LEVEL_BG_RED"}},
    {{Field, Enemy_Away}, {RED_1, WHITE_1, "SPR_FIELD_LEVEL_BG_GRAY"}},
    {{Field_UI, Default}, {WHITE_1, WHITE_1, ""}},
    {{Field_UI, Me}, {ORANGE_1, ORANGE_1, ""}},
    {{Field_UI, Ally}, {GREEN_1, GREEN_1, ""}},
    {{Field_UI, Enemy}, {WHITE_1, WHITE_1, ""}},
    {{Field_UI, AIUser}, {ORANGE_2, ORANGE_2, ""}},
    {{Field_UI, Enemy_Away}, {RED_1, WHITE_1, ""}},
    {{Battle, Default}, {WHITE_1, WHITE_1, ""}},
    {{Battle, Me}, {WHITE_1, WHITE_1, ""}},
    {{Battle, Ally}, {GREEN_1, GREEN_1, ""}},
    {{Battle, Enemy}, {WHITE_1, WHITE_1, ""}},
    {{Battle, AIUser}, {ORANGE_2, ORANGE_2, ""}},
    {{Battle, Enemy_Away}, {WHITE_1, WHITE_1, ""}},
    {{ToastMessage, Default}, {TOOLTIP_GRAY_2, TOOLTIP_GRAY_1, ""}},
    {{ToastMessage, Me}, {TOOLTIP_ORANGE_1, TOOLTIP_ORANGE_1, ""}},
    {{ToastMessage, Ally}, {TOOLTIP_GREEN_1, TOOLTIP_GREEN_1, ""}},
    {{ToastMessage, Enemy}, {RED_1, RED_1, ""}},
    {{ToastMessage, AIUser}, {TOOLTIP_GRAY_2, TOOLTIP_GRAY_2, ""}},
    {{ToastMessage, Enemy_Away}, {TOOLTIP_GRAY_2, TOOLTIP_GRAY_1, ""}},
};

// Compares both place and target, without falling back to the Default row of the same place.
// {UI_03, Me} has no row and gives null, although {UI_03, Default} has one. The pointer leads into
// the constant table, so it stays valid and nobody has to free it.
const TagUIData* FindTagUIData(const TagLook& look) {
    const auto* const row = std::ranges::find(kTags, look, &TagRow::look);
    return row == std::end(kTags) ? nullptr : &row->data;
}
FONT_COLOR GetTagLabelColor(const TagLook& look, EnumNameTagUIKind kind) {
    const TagUIData* const data = FindTagUIData(look);
    // A look without a row is white. So is LevelBG, which stands for a sprite and has no label
    // colour.
    if (!data || kind == EnumNameTagUIKind::LevelBG) return WHITE_1;
    return kind == EnumNameTagUIKind::Level ? data->LabelColor_Level : data->LabelColor_Name;
}

// Without a look the text gets no colour code at all. With a look that has no row it still gets
// one, for white.
static std::string Colored(std::string text, const std::optional<TagLook>& look, EnumNameTagUIKind kind) {
    return look ? MakeLabelColorBBCodeText(text, GetTagLabelColor(*look, kind)) : text;
}
std::string MakeTextLevelTagOnly(std::string_view level, std::optional<TagLook> look) {
    return Colored(std::string(level), look, EnumNameTagUIKind::Level);
}
std::string MakeTextLevelTagFullOnly(std::string_view level, std::optional<TagLook> look) {
    return Colored(GetTextLevel(level), look, EnumNameTagUIKind::Level);
}
std::string MakeTextGuildNickTagOnly(std::string_view nick, std::optional<TagLook> look) {
    return Colored(AsWritten("[" + std::string(nick) + "]"), look, EnumNameTagUIKind::Name);
}
std::string MakeTextNameTagOnly(std::string_view name, std::optional<TagLook> look) {
    return Colored(AsWritten(name), look, EnumNameTagUIKind::Name);
}

// Each part is coloured by itself because level and name may differ: {UI_04, Default} has an
// orange level and a white name.
std::string MakeNameTagText(std::string_view level, std::string_view guildNick, std::string_view name,
                            std::optional<TagLook> look) {
    std::string text;
    if (!level.empty()) text += MakeTextLevelTagFullOnly(level, look);
    // The space is added only when something follows the level, so "12" alone gives "Lv.12"
    // without a blank at its end.
    if (!level.empty() && !(guildNick.empty() && name.empty())) text += ' ';
    if (!guildNick.empty()) text += MakeTextGuildNickTagOnly(guildNick, look);
    if (!name.empty()) text += MakeTextNameTagOnly(name, look);
    return text;
}

// If the look has no row, the target keeps the sprite it had.
void SpriteToLevelBG(engine::Sprite* target, const TagLook& look) {
    if (const TagUIData* const data = FindTagUIData(look)) SpriteTo(target, data->LevelBG);
}

std::string GetTextGuildNameColor(std::string_view guildNick, std::string_view name, FONT_COLOR color) {
    const std::string text = MakeNameTagText("", guildNick, name);
    // COLOR_END_DONT_USE serves as "no colour" here and never reaches the BBCode.
    return color == COLOR_END_DONT_USE ? text : MakeLabelColorBBCodeText(text, color);
}
std::string GetTextGuildName(std::string_view guildNick, std::string_view name, int ownerIndex) {
    // Any index other than 1 or 2 gives a white colour code, not uncoloured text.
    return GetTextGuildNameColor(guildNick, name, ownerIndex == 1 ? ORANGE_1 : ownerIndex == 2 ? GREEN_1 : WHITE_1);
}

std::string GetDefaultGuildRankName(std::int64_t rank) {
    const auto* const row = COMMON_GUILD_INFO::Instance().GetMEMBERRANK(rank);
    return row ? Text(row->Name) : std::string();
}

std::string GetTextLevel(const FormatArgument& level) {
    return *Format("Lv.{0}", level);
}
std::string GetTextLevelName(const FormatArgument& level, std::string_view name, LevelColor color) {
    // The name is appended after colouring, so only "Lv.12" turns orange.
    std::string text = GetTextLevel(level);
    if (color == LevelColor::Orange) text = MakeLabelColorBBCodeText(text, ORANGE_1);
    return text.append(" ").append(name);
}
std::string GetTextPosition(const FormatArgument& x, const FormatArgument& y) {
    return *Format("X:{0}, Y:{1}", x, y);
}
std::string GetTextDistance(const FormatArgument& kilometers) {
    return *Format("{0}km", kilometers);
}

}  // namespace game::Util
