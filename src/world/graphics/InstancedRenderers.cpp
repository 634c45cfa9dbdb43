/*
 * Hands shaders the values in which otherwise equal objects differ: numbers, colours and
 * rectangles on a shared texture, written into the properties of a renderer. Most components do so
 * when they start, are enabled or have a setter called. The copies of sprites and labels switch
 * the widget off but go on reading it in lateUpdate, so changes to it still reach the world.
 */
#include "world/graphics/InstancedRenderers.h"

#include <algorithm>

#include "data/assets/ResourcesEx.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "engine/Named.h"
#include "world/graphics/ShaderColor.h"

namespace game {

static const Named<InstancingForgottenlabStage> s_stage;
static const Named<InstancingIcon> s_icon;
static const Named<InstancingFlag> s_flag;
static const Named<GuildFlagChanger> s_guildFlag;
static const Named<InstancingGuildWall> s_wall;
static const Named<InstancingHUD> s_plate;
static const Named<LeafRenderer> s_leaf;
static const Named<InstancingTree> s_tree;
static const Named<InstancingUISprite> s_sprite;
static const Named<UISpriteToMesh> s_stillSprite;
static const Named<InstancingUILabel> s_label;

static constexpr int kBelowWindows = 200;

// Size and place of an atlas's picture on its texture, from the bottom left.
static Vec4 UVRectOf(const Atlas* atlas, std::string_view sprite) {
    // Size 1 and offset 0 cover the full texture, the fallback when the atlas or the picture isn't
    // found.
    const Vec4 whole(1, 1, 0, 0);
    if (!atlas || atlas->width < 1 || atlas->height < 1) return whole;
    const auto found = atlas->sprites.find(sprite);
    if (found == atlas->sprites.end()) return whole;
    const Vec2 size(atlas->width, atlas->height);
    const Rect& rect = found->second;
    // The rectangle counts y down from the top, the texture up from the bottom. So the offset is
    // the picture's top edge, and the negative height runs down from it: y 20 and height 40 on an
    // atlas 200 high give 0.9 and -0.2.
    return {rect.width / size.x, -rect.height / size.y, rect.x / size.x, 1 - rect.y / size.y};
}

void InstancingForgottenlabStage::RefreshSetting(const ObjID& storyID) {
    const auto* const row =
        COMMON_FORGOTTENLABORATORY_INFO::Instance().GetTABLE(static_cast<std::int64_t>(storyID.KIND()));
    if (!row || !_renderer) return;
    _renderer->properties["_NumberIndex"] = static_cast<int>(row->FloorNum);
    _renderer->properties["_Upgradeable"] = 0.0f;
    _renderer->properties["_Color"] = Vec4(0.55f, 0.69f, 0.78f, 1);
}

void InstancingPicture::Show(int picture) {
    // Kept even if nothing can be drawn yet, as onEnable shows this number again.
    index = picture;
    if (!_renderer || uvRect->empty()) return;
    // A negative number becomes a huge one here, so with 4 pictures both 7 and -1 show picture 0.
    const auto place = static_cast<std::size_t>(picture);
    const std::vector<float>& rect = uvRect.value[place < uvRect->size() ? place : 0];
    if (rect.size() == 4) _renderer->properties[Property()] = Vec4(rect[0], rect[1], rect[2], rect[3]);
}

void GuildFlagChanger::SetFlagIndex(int index) {
    flagIndex = index;
    Show("_FlagUVRect", index);
}
void GuildFlagChanger::SetSymbolIndex(int index) {
    symbolIndex = index;
    Show("_SymbolUVRect", index);
}
// Size and place of a tile on the texture, from the bottom left.
void GuildFlagChanger::Show(const char* property, int index) const {
    const int columns = std::max<int>(horizontalCount, 1), rows = std::max<int>(verticalCount, 1);
    const Vec2 size = 1.0f / Vec2(columns, rows);
    // With 4 columns and 2 rows, tile 5 is in column 1 of the lower row: size (0.25, 0.5), offset
    // (0.25, 0). The row is subtracted because tiles count from the top.
    if (_renderer)
        _renderer->properties[property] = Vec4(size, size * Vec2(index % columns, rows - 1 - index / columns));
}

void InstancingGuildWall::SetInstancingGuildWall(const Color& guildColor, float graffiti) {
    for (const Ref<Renderer>& renderer : _renderers) {
        if (!renderer) continue;
        renderer->properties["_Color"] = ToVec4(guildColor);
        renderer->properties["_Graphity_Index"] = graffiti;
    }
}

void InstancingHUD::SetInstancingHUD() {
    if (!_renderer) return;
    _renderer->properties["_NumberIndex"] = int(_numberIndex);
    _renderer->properties["_Color"] = ToVec4(_numberColor);
    if (!nGUIAtlas->empty()) {
        _renderer->properties["_UVRect"] = UVRectOf(ResourcesEx::GetAtlas(nGUIAtlas.value), sprite_name.value);
    }
}

void InstancingTree::start() {
    for (const LeafRenderer* const leaf : object().getAll<LeafRenderer>(true)) {
        auto* const renderer = leaf->object().get<Renderer>();
        if (!renderer) continue;
        renderer->properties["_Scaling"] = Vec4(leaf->object().scale(), 0);
        renderer->properties["_Color0"] = ToVec4(color0);
        renderer->properties["_Color1"] = ToVec4(color1);
        const auto texture = static_cast<std::size_t>(int(leaf->_textureIndex));
        // Texture -1 ends up here too, as the cast makes it huge. The leaf has its scale and
        // colours by now, but keeps its picture.
        if (texture >= uvRect->size() || uvRect.value[texture].size() != 4) continue;
        const std::vector<float>& rect = uvRect.value[texture];
        renderer->properties["_UV_Rect"] = Vec4(rect[0], rect[1], rect[2], rect[3]);
    }
}

void InstancingUISprite::start() {
    if (uISprite) uISprite->setEnabled(false);
    Refresh();
}
void InstancingUISprite::Refresh() {
    if (!uISprite || !meshRenderer) return;
    const Vec2 scale = scaleFactor, aside = offset;
    object().localScale = {static_cast<float>(uISprite->width) * scale.x,
                           static_cast<float>(uISprite->height) * scale.y, 1};
    object().setPosition(uISprite->object().position() + Vec3(aside, 0));
    meshRenderer->sortingOrder = uISprite->depth - kBelowWindows;
    meshRenderer->properties["_UVRect"] = UVRectOf(uISprite->atlas, uISprite->spriteName);
    meshRenderer->properties["_TintColor"] = ToVec4(uISprite->color);
}
void UISpriteToMesh::start() {
    if (!uISprite) return;
    uISprite->object().localPosition += Vec3(OffsetPostion);
    // This object hangs below the sprite and has just moved with it, so it goes back by the same
    // amount: the sprite goes from 50 to 10050, this object from 0 to -10000, which is 50 again.
    // That holds if the sprite has no scale or rotation of its own.
    object().localPosition -= Vec3(OffsetPostion);
    if (!meshRenderer) return;
    meshRenderer->sortingOrder = sortingOrder;
    meshRenderer->properties["_UVRect"] = UVRectOf(uISprite->atlas, uISprite->spriteName);
}

// Takes one tag or one character at a time from the front: [c][FF0000]red[/c] becomes red between
// an opening color tag with #FF0000 and a closing one. Tags it doesn't know are copied as they
// are.
std::string InstancingUILabel::ToRichText(std::string_view text) {
    std::string rich;
    const auto take = [&text](std::string_view tag, std::string_view capital) {
        const bool isNext = text.starts_with(tag) || text.starts_with(capital);
        // Both spellings must be equally long, as the length of the first is cut off.
        if (isNext) text.remove_prefix(tag.size());
        return isNext;
    };
    while (!text.empty()) {
        if (take("[c]", "[C]")) {
            // A colour is 8 characters, such as [FF0000], and counts only right after [c]; without
            // one the text turns white. The size is checked first, so that text[7] exists.
            const bool hasColor = text.size() > 7 && text[0] == '[' && text[7] == ']';
            rich.append("<color=#").append(hasColor ? text.substr(1, 6) : "FFFFFF").append(">");
            if (hasColor) text.remove_prefix(8);
        } else if (take("[/c]", "[/C]")) {
            rich += "</color>";
        } else if (!take("[-]", "[-]")) {
            rich += text.front();
            text.remove_prefix(1);
        }
    }
    return rich;
}
void InstancingUILabel::start() {
    if (uILabel) uILabel->setEnabled(false);
    Refresh();
}
void InstancingUILabel::Refresh() {
    if (!uILabel || !meshRenderer) return;
    if (_textmesh) _textmesh->text = ToRichText(uILabel->text);
    meshRenderer->sortingOrder = uILabel->depth - kBelowWindows;
    meshRenderer->properties["_OutlineColor"] = ToVec4(uILabel->effectColor);
}

}  // namespace game
