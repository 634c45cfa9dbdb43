/*
 * Whenever the panel is enabled, its blur material gets the elapsed time as `_CurrentTime`;
 * without a texture or material nothing happens.
 */
#include "ui/controls/UIPanelBlurSetTime.h"

#include "engine/Named.h"
#include "engine/Renderer.h"
#include "world/graphics/GraphicSetting.h"

namespace game {

void UIPanelBlurSetTime::onEnable() {
    if (_uiTexture && _uiTexture->material) {
        _uiTexture->material->values["_CurrentTime"] = GraphicSetting::ElapsedTime();
    }
}

static const Named<UIPanelBlurSetTime> s_named;

}  // namespace game
