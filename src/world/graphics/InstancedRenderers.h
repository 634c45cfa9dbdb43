// Components for things that are drawn alike: each sets what differs, such as a number, a colour or a picture.
#pragma once
#include <string>
#include <string_view>

#include "core/ObjID.h"
#include "engine/Bound.h"
#include "engine/Renderer.h"
#include "engine/Widgets.h"

namespace game {
using namespace engine;

// Shows the number of the floor on the battle map of the forgotten laboratory.
class InstancingForgottenlabStage final : public Component {
public:
    Link<Renderer> _renderer{"_renderer"};
    void RefreshSetting(const ObjID& storyID);
};

class InstancingPicture : public Component {  // one of many pictures on a texture
public:
    Link<Renderer> _renderer{"_renderer"};
    Setting<std::vector<std::vector<float>>> uvRect{"uvRect"};  // x, y, width and height of each
    Setting<int> index{"index"};                                // a number without a picture shows the first one
    void Show(int picture);
    void onEnable() override { Show(index); }

protected:
    virtual const char* Property() const = 0;
};
class InstancingIcon final : public InstancingPicture {
    const char* Property() const override { return "_IconUVRect"; }
};
class InstancingFlag final : public InstancingPicture {
    const char* Property() const override { return "_FlagUVRect"; }
};

// A guild's flag, and the symbol on it: tiles of one texture, in rows from the top left.
class GuildFlagChanger final : public Component {
public:
    Link<Renderer> _renderer{"_renderer"};
    Setting<int> flagIndex{"flagIndex"}, symbolIndex{"symbolIndex"};
    Setting<int> horizontalCount{"horizontalCount", 1}, verticalCount{"verticalCount", 1};
    void SetFlagIndex(int index);
    void SetSymbolIndex(int index);
    void onEnable() override { SetFlagIndex(flagIndex), SetSymbolIndex(symbolIndex); }

private:
    void Show(const char* property, int index) const;
};

class InstancingGuildWall final : public Component {
public:
    Links<Renderer> _renderers{"_renderers"};
    void SetInstancingGuildWall(const Color& guildColor, float graffiti);
};

// The number on a plate, over a picture of an atlas.
class InstancingHUD final : public Component {
public:
    Link<Renderer> _renderer{"_renderer"};
    Setting<std::string> nGUIAtlas{"nGUIAtlas"}, sprite_name{"sprite_name"};
    Setting<int> _numberIndex{"_numberIndex"};
    Setting<Color> _numberColor{"_numberColor"};
    void SetInstancingHUD();
    void start() override { SetInstancingHUD(); }
};

// All leaves of a tree share one texture and two colours, whatever their shapes.
class LeafRenderer final : public Component {
public:
    Setting<int> _textureIndex{"_textureIndex"};  // number in InstancingTree::uvRect; below 0: none
};
class InstancingTree final : public Component {
public:
    Setting<Color> color0{"color0"}, color1{"color1", {0.5f, 0.5f, 0.5f, 1}};
    Setting<std::vector<std::vector<float>>> uvRect{"uvRect"};  // x, y, width and height of each texture
    void start() override;
};

// Draws a sprite in the world, in place of the sprite itself.
class InstancingUISprite final : public Component {
public:
    Link<Sprite> uISprite{"uISprite"};
    Link<Renderer> meshRenderer{"meshRenderer"};
    Setting<Vec2> scaleFactor{"scaleFactor", {1, 1}}, offset{"offset"};
    void start() override;
    void lateUpdate() override { Refresh(); }

private:
    void Refresh();
};
// The same for a sprite that doesn't change, on an object below the sprite's.
class UISpriteToMesh final : public Component {
public:
    Link<Sprite> uISprite{"uISprite"};
    Link<Renderer> meshRenderer{"meshRenderer"};
    Setting<int> sortingOrder{"sortingOrder"};
    Setting<Vec3> OffsetPostion{"OffsetPostion", {10000, 0, 0}};  // moves the sprite out of sight
    void start() override;
};

// Draws a label in the world, in place of the label itself.
class InstancingUILabel final : public Component {
public:
    Link<Label> uILabel{"uILabel"};
    Link<Renderer> meshRenderer{"meshRenderer"};
    Link<TextMesh> _textmesh{"_textmesh"};
    static std::string ToRichText(std::string_view text);  // text: such as "[c][FF0000]red[/c]"
    void start() override;
    void lateUpdate() override { Refresh(); }

private:
    void Refresh();
};

}  // namespace game
