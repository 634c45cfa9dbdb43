#include "world/graphics/InstancedRenderers.h"

#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "engine/Named.h"
#include "world/graphics/ShaderColor.h"

namespace game {

static const Named<InstancingForgottenlabStage> s_stage;
static const Named<InstancingIcon> s_icon;
static const Named<InstancingFlag> s_flag;
static const Named<InstancingGuildWall> s_wall;
static const Named<InstancingUILabel> s_label;

void InstancingForgottenlabStage::RefreshSetting(const ObjID& storyID) {
    const auto* const row =
        COMMON_FORGOTTENLABORATORY_INFO::Instance().GetTABLE(static_cast<std::int64_t>(storyID.KIND()));
    if (!row || !_renderer) return;
    _renderer->properties["_NumberIndex"] = static_cast<int>(row->FloorNum);
    _renderer->properties["_Upgradeable"] = 0.0f;
    _renderer->properties["_Color"] = Vec4(0.55f, 0.69f, 0.78f, 1);
}

void InstancingPicture::Show(int picture) {
    index = picture;
    if (!_renderer || uvRect->empty()) return;
    const auto place = static_cast<std::size_t>(picture);
    const std::vector<float>& rect = uvRect.value[place < uvRect->size() ? place : 0];
    if (rect.size() == 4) _renderer->properties[Property()] = Vec4(rect[0], rect[1], rect[2], rect[3]);
}

void InstancingGuildWall::SetInstancingGuildWall(const Color& guildColor, float graffiti) {
    for (const Ref<Renderer>& renderer : _renderers) {
        if (!renderer) continue;
        renderer->properties["_Color"] = ToVec4(guildColor);
        renderer->properties["_Graphity_Index"] = graffiti;
    }
}

std::string InstancingUILabel::ToRichText(std::string_view text) {
    std::string rich;
    const auto take = [&text](std::string_view tag, std::string_view capital) {
        const bool isNext = text.starts_with(tag) || text.starts_with(capital);
        if (isNext) text.remove_prefix(tag.size());
        return isNext;
    };
    while (!text.empty()) {
        if (take("[c]", "[C]")) {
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
    constexpr int kBelowWindows = 200;
    if (!uILabel || !meshRenderer) return;
    if (_textmesh) _textmesh->text = ToRichText(uILabel->text);
    meshRenderer->sortingOrder = uILabel->depth - kBelowWindows;
    meshRenderer->properties["_OutlineColor"] = ToVec4(uILabel->effectColor);
}

}  // namespace game
