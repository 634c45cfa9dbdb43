// Texts, numbers and pictures on the plates that float over the world. Meshes draw them instead of UI widgets, so that
// hundreds stay cheap. The renderer is updated only after something has changed.
#pragma once
#include "engine/Renderer.h"
#include "engine/Widgets.h"

namespace game {

class UIHUDBase : public Component {
public:
    Link<Renderer> targetRenderer{"targetRenderer"};  // unset: the first renderer on the object or below it
    bool Refresh();                                   // returns whether anything had changed

    void awake() override;
    void onEnable() override { Refresh(); }
    void update() override { Refresh(); }

protected:
    virtual void Apply() = 0;
    template <class T>
    void Change(T& value, T to) {
        value = std::move(to);
        m_dirty = true;
    }

private:
    bool m_dirty = true;
};

class UIHUDLabel final : public UIHUDBase {
public:
    const std::string& Text() const { return m_text; }
    void SetText(std::string text) { Change(m_text, std::move(text)); }

protected:
    void Apply() override;

private:
    std::string m_text;
};

class UIHUDNumber final : public UIHUDBase {
public:
    int Number() const { return m_number; }
    void SetNumber(int number) { Change(m_number, number); }

protected:
    void Apply() override;

private:
    int m_number = 0;
};

class UIHUDSprite final : public UIHUDBase {
public:
    void SetAtlas(Atlas* atlas) { Change(m_atlas, Ref<Atlas>(atlas)); }
    void SetSpriteName(std::string spriteName) { Change(m_spriteName, std::move(spriteName)); }
    const Vec4& SpriteUV() const { return m_spriteUV; }  // size, then position, as fractions of the texture

protected:
    void Apply() override;

private:
    Ref<Atlas> m_atlas;
    std::string m_spriteName;
    Vec4 m_spriteUV;
};

}  // namespace game
