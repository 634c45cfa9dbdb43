/*
 * Fills, places and closes a tool tip, and maps each direction to its template. OnRefreshed takes
 * the texts, the position and the closing time from a PARAM; after that the timer, a press or
 * Escape closes it. The skill tool tip builds on the same class and uses its colour replacement
 * and Reposition.
 */
#include "ui/tooltips/GUI_ToolTip.h"

#include "core/text/Text.h"
#include "data/shown/FontColor.h"
#include "engine/Named.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

// The enumerator's value is the index, so ACTIVE_LEFT, which is 8, gives
// "GUI_SkillToolTip_Active". A new direction needs its name at the same place here, ahead of NONE.
static constexpr std::string_view kTemplates[] = {
    // in the order of TIP_DIRECTION
    "GUI_ToolTip_L",
    "GUI_ToolTip_R",
    "GUI_ToolTip_Reverse",
    "GUI_ToolTip_white",
    "GUI_ToolTip_L1",
    "GUI_ToolTip_R1",
    "GUI_ToolTip_One",
    "GUI_ToolTip_B",
    "GUI_SkillToolTip_Active",
    "GUI_SkillToolTip_Reverse",
    "GUI_SkillToolTip_passive",
    "GUI_SkillToolTip_passive_Reverse",
};
static constexpr std::pair<FONT_COLOR, FONT_COLOR> kColorMatchingTable[] = {
    {FONT_COLOR::SKYBLUE_1, FONT_COLOR::TOOLTIP_BLUE_1},
    {FONT_COLOR::ORANGE_1, FONT_COLOR::TOOLTIP_ORANGE_1},
    {FONT_COLOR::GREEN_1, FONT_COLOR::TOOLTIP_GREEN_1},
};

std::string_view GUI_ToolTip::GetToolTipPrefabName(TIP_DIRECTION direction) {
    // NONE is 12, the size of the table, and so fails the check. A negative value would become a
    // huge unsigned one and fail too.
    const auto place = static_cast<std::size_t>(direction);
    return place < std::size(kTemplates) ? kTemplates[place] : std::string_view();
}

static const GUI_ToolTip* FindOpen() {
    const GUIScene* scene = GUIScene::Instance();
    return scene ? scene->FindDisplay<GUI_ToolTip>([](const GUI_ToolTip& tip) { return tip.IsOpened(); }) : nullptr;
}
bool GUI_ToolTip::IsOpen() {
    return FindOpen() != nullptr;
}
bool GUI_ToolTip::IsKeeping() {
    const GUI_ToolTip* open = FindOpen();
    return open && !open->ClosesByItself();
}

void GUI_ToolTip::OnRefreshed(const Param& param, bool opening) {
    const PARAM* shown = param.As<PARAM>();
    if (!shown) return opening ? Close() : void();
    m_TargetID = shown->TargetID;
    lbl_title->text = shown->title;
    lbl_contents->text = ChangeTextColorKey(shown->contents);
    object().setPosition({shown->position.x, shown->position.y, 0});
    object().localPosition += Vec3(shown->positionOffset, 0);
    goBackCollider->setActive(!shown->isCloseImmediately);
    // The texts must be set before this, as their printed sizes decide which label the right edge
    // of the background follows. On a tie it is the contents.
    const Label* wider = lbl_title->printedSize().x > lbl_contents->printedSize().x ? lbl_title : lbl_contents;
    spr_bg->rightAnchor.target = wider->object();
    // An OpenTime of 0.5 becomes 5 seconds, while Keeping passes 0, which sets no time limit.
    const float openTime = shown->OpenTime < 1 ? PARAM::DEFAULT_OPEN_TIME : shown->OpenTime;
    CloseAfter(shown->keeping == ToolTipType::Keeping ? 0 : openTime);
}

bool GUI_ToolTip::OnTouched(SceneObject*, bool pressed) {
    if (HoldCtrlEvent() || !pressed) return false;
    Close();
    return true;
}
bool GUI_ToolTip::OnKeyDown(Key key) {
    // While an input field is selected, Escape is left to it.
    const bool typing = UiCamera::selectedObject && UiCamera::selectedObject->get<Input>();
    if (HoldCtrlEvent() || key != Key::Escape || typing) return false;
    Close();
    return true;
}

// The tag for a colour in a text, such as "[FF8000]".
static std::string ColorTag(FONT_COLOR color) {
    // This relies on the tag starting at the fourth character of the made text and being eight
    // characters long.
    return Util::MakeLabelColorBBCodeText(" ", color).substr(3, 8);
}
std::string GUI_ToolTip::ChangeTextColorKey(std::string text) {
    for (const auto& [color, shade] : kColorMatchingTable) {
        // The search is case-sensitive, so each tag is looked for in both spellings.
        for (const std::string& tag : {ColorTag(color), ToLower(ColorTag(color))}) {
            for (auto at = text.find(tag); at != text.npos; at = text.find(tag, at + tag.size())) {
                text.replace(at, tag.size(), ColorTag(shade));
            }
        }
    }
    return text;
}

void GUI_ToolTip::Reposition() {
    const GUIWorkspace* workspace = GuiScene() ? GuiScene()->Workspace() : nullptr;
    const Camera* camera = workspace ? workspace->MainCamera() : nullptr;
    if (!camera) return;
    const Vec3 place = camera->worldToScreen(object().position());
    // The half size is measured from the object's origin, which is taken to be the centre of the
    // background.
    const Vec3 corner = camera->worldToScreen(object().toWorld({spr_bg->width * 0.5f, spr_bg->height * 0.5f, 0}));
    const Vec2 half(corner.x - place.x, corner.y - place.y), screen = screenSize();
    // If the tool tip is larger than the screen, its left and upper edges stay in view.
    const float x = std::max(std::min(place.x, screen.x - half.x), half.x);
    // The limits apply in the opposite order to x, so the upper one wins. With a height of 600, a
    // half of 400 and place.y at 300, the steps give 400, then 200, and the upper edge lies at
    // 600.
    const float y = std::min(std::max(place.y, half.y), screen.y - half.y);
    object().setPosition(camera->screenToWorld({x, y, place.z}));
}

static const Named<GUI_ToolTip> s_named;

}  // namespace game
