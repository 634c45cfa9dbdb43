// Shows a speaking character in a lower corner of the screen, as long as the window that it belongs to is open.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_SpineLoader final : public WindowDisplay {
public:
    enum class ShaderType { NORMAL, HOLOGRAM };
    struct PARAM {
        Ref<GUIDisplayBase> targetDisplay;
        std::int64_t heroKind = 0;
        std::string spineName;  // name of the character's asset; empty: the hero's
        bool leftRight = true;  // true: on the left
        int shaderKindFromQDT = 0;
    };

    Bound<SceneObject> trBottomLeft{"trBottomLeft"}, trBottomRight{"trBottomRight"};

    // Returns false and shows nobody if there is no such character.
    bool Load(GUIDisplayBase* targetDisplay, std::string_view spineName, bool leftRight, int shaderKindFromQDT);
    bool Load(GUIDisplayBase* targetDisplay, std::int64_t heroKind, bool leftRight, int shaderKindFromQDT) {
        return Load(targetDisplay, GetSpineName(heroKind), leftRight, shaderKindFromQDT);
    }
    static std::string_view GetSpineName(std::int64_t heroKind);  // empty for a hero who never speaks
    void SetShow(bool show = true);

protected:
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void Follow(GUIDisplayBase* targetDisplay);
    bool CreateSpine(std::string_view spineName, bool leftRight);
    void DestroySpine();
    void OnTargetDisplayClosed(GUIDisplayBase& target, bool forced);

    Ref<GUIDisplayBase> m_target;
    Ref<SceneObject> m_spine;
};

}  // namespace game
