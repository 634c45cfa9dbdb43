/*
 * Leads the player through a tutorial with routines that show a part of the window, wait frame by
 * frame and hide the part again: a spoken line, a marker on something to touch, a slider to drag.
 * ShownPart binds a part's visibility to a scope, so early returns clean up as well. The waiting
 * loops read flags and clear them first, so that an earlier touch or drag doesn't count. While
 * Focus insists on its target, OnTouched ends the cutscene if another object is touched.
 */
#include "ui/guides/GUI_TutorialCutscene.h"

#include <algorithm>
#include <cmath>

#include "core/GameFlow.h"
#include "data/shown/LocalizedText.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "ui/hud/BillboardDisplay.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/HistoryManager.h"
#include "world/camera/GameCameraController.h"
#include "world/modes/SniperViewManager.h"

namespace game {

// Shows a part of the window for as long as this object lives.
struct ShownPart {
    explicit ShownPart(SceneObject* part) : part(part) {
        if (part) part->setActive(true);
    }
    // A copy would hide the part a second time, perhaps while another owner still shows it.
    ShownPart(const ShownPart&) = delete;
    ~ShownPart() {
        if (part) part->setActive(false);
    }
    Ref<SceneObject> part;
};

void GUI_TutorialCutscene::OnBuilt() {
    BindControlEvent(m_Button_Next_Focus, &GUI_TutorialCutscene::OnClickNextFocus);
    // Only sets a flag; the loop in DragSlider checks on its next frame whether the value is good
    // enough.
    m_Slider_DragFake->onDragFinished.add({*this, [this] { m_isDragged = true; }});
}
void GUI_TutorialCutscene::OnOpened(const Param&) {
    for (SceneObject* const part : {m_UnitTypeInfoNotice.get(), m_MessageRoot.get(), m_FocusRoot.get(),
                                    m_FocusBlackBGRoot.get(), m_DragSliderRoot.get(), m_DragBlackBGRoot.get()}) {
        part->setActive(false);
    }
}
void GUI_TutorialCutscene::OnClosed(bool) {
    GuiScene()->CloseDisplay<GUI_Talk>();
}

// Waits until the player has gone past the line or the window is gone. A TUTORIAL window doesn't
// close itself, so this routine does it, unless `stays` leaves it for a later step; OnClosed
// closes it at the latest.
Routine GUI_TutorialCutscene::Talk(TalkDataPack talk, bool showsUnitTypes, bool stays) {
    const Ref<GUI_Talk> window = Open<GUI_Talk>({.talks = {std::move(talk)}, .uiType = GUI_Talk::UI_TYPE::TUTORIAL});
    const ShownPart unitTypes(showsUnitTypes ? m_UnitTypeInfoNotice.get() : nullptr);
    co_await until([&] { return !window || window->IsClosed() || window->IsOver(); });
    if (window && !stays) window->Close();
}

static void Click(Ref<SceneObject> target) {
    for (Component* const component : std::vector(target->components())) {
        TouchListener* const control = dynamic_cast<TouchListener*>(component);
        if (target && control) control->touchClicked();
    }
    // Tested again, because the clicks above may have destroyed the target.
    if (target) target->send("OnClick");
}
// Carries out the touch that the focus button caught in place of the target. Without a target,
// NONE passes the click on to the world at the pointer. Options other than NONE and CLOSE_UI do
// nothing here.
static void Press(const TutorialFocus& focus) {
    if (focus.click == ClickOption::CLOSE_UI) {
        HistoryManager::Instance().ClearUIStack();
        if (focus.display) focus.display->Close();
    } else if (focus.click == ClickOption::NONE && focus.target) {
        Click(focus.target);
    } else if (focus.click == ClickOption::NONE) {
        GameCameraController::OnClickProc(pointerPosition());
    }
}
// Finds where an object appears in the UI. Objects inside a window already have a UI position.
// Those below a BillboardDisplay are converted with camera C4, and other objects of the world by
// the centre of their box, or by their position if they have none.
Vec3 GUI_TutorialCutscene::SeenAt(const SceneObject& object) {
    const bool isOverWorld = object.getAbove<BillboardDisplay>();
    if (!isOverWorld && object.getAbove<GUIDisplayBase>()) return object.position();
    const BoxCollider* const box = isOverWorld ? nullptr : object.get<BoxCollider>();
    return GUIWorkspace::PlaceOf(box ? object.toWorld(box->center) : object.position(),
                                 isOverWorld ? GameCameraController::GetCamera(CameraLayerType::C4) : nullptr);
}
// Cuts off the fraction and never goes below kSmallestFocus, which is also the result for a target
// without a collider, as its length is passed as 0.
static int TouchLength(float length) {
    return std::max(static_cast<int>(length), GUI_TutorialCutscene::kSmallestFocus);
}

Routine GUI_TutorialCutscene::Focus(TutorialFocus focus) {
    {
        // These live in an inner block so that the marker is hidden and m_exitUnless is cleared
        // before Press runs; the click may open windows or start further steps.
        const ShownPart marker(m_FocusRoot), dark(focus.BlackBGActive ? m_FocusBlackBGRoot.get() : nullptr);
        const struct Exit {
            GUI_TutorialCutscene& window;
            ~Exit() {
                window.m_exitUnless.clear();
                window.m_focused = nullptr;
            }
        } exit{*this};
        m_focused = focus.target;
        const bool isControl = focus.target && focus.target->getAbove<GUIDisplayBase>();
        const BoxCollider* const area = isControl ? focus.target->get<BoxCollider>() : nullptr;
        // Remembered at the start, since focus.target turns null when the object disappears, and
        // that must not look like a focus on a fixed place.
        const bool hasTarget = focus.target;
        m_Widget_Button_Next_Focus->width = TouchLength(area ? area->size.x : 0);
        m_Widget_Button_Next_Focus->height = TouchLength(area ? area->size.y : 0);
        if (focus.ForcedTuchExit && focus.target) m_exitUnless = focus.target->name;
        if (!hasTarget) m_FocusRoot->localPosition = focus.place;
        for (m_isTouched = false; !m_isTouched; co_await nextFrame()) {
            // Ends without a press if the window closes or the target vanishes.
            if (IsClosed() || (hasTarget && !focus.target)) co_return;
            if (!hasTarget) continue;
            // Followed on each frame because the target may move. The marker can point at another
            // object than the one that gets the click, and it keeps its own z.
            const Vec3 at = SeenAt(focus.marked ? *focus.marked : *focus.target);
            m_FocusRoot->setPosition({at.x, at.y, m_FocusRoot->position().z});
        }
    }
    Press(focus);
}

Routine GUI_TutorialCutscene::DragSlider(Ref<Slider> slider, float target, bool orHigher, bool darkens) {
    constexpr double kFingerSeconds = 2;
    const ShownPart guide(m_DragSliderRoot), dark(darkens ? m_DragBlackBGRoot.get() : nullptr);
    const Vec3 at = slider->object().position();
    m_DragSliderRoot->setPosition({at.x, at.y, m_DragSliderRoot->position().z});
    m_Slider_DragFake->steps = slider->steps;
    const float origin = slider->value;
    // Must be set before the loop, which would otherwise overwrite the real slider with an old
    // value.
    m_Slider_DragFake->value = origin;
    const float width = slider->background ? static_cast<float>(slider->background->width) : 0;
    if (slider->background && m_Slider_DragFake->background) {
        m_Slider_DragFake->background->width = slider->background->width;
        m_Slider_DragFake->background->height = slider->background->height;
    }
    const double begin = frame().realTime;
    for (m_isDragged = false; slider && !IsClosed(); co_await nextFrame()) {
        // Runs from 0 to 1 every two seconds: 3 seconds after the start it is 0.5.
        const auto way = static_cast<float>(std::fmod(frame().realTime - begin, kFingerSeconds) / kFingerSeconds);
        // The finger glides from the starting value to the right end, measured from the middle of
        // the bar. With a width of 200, an origin of 0.25 and a way of 0.5, the value is 0.625 and
        // x is 25.
        m_Sprite_DragPointFinger->localPosition.x = width * (lerp(origin, 1, way) - 0.5f);
        slider->value = *m_Slider_DragFake->value;
        const bool isReached = orHigher ? slider->value >= target : slider->value <= target;
        // The flag is cleared even if the value falls short, so the player can drag again.
        if (std::exchange(m_isDragged, false) && isReached) co_return;
    }
}

void GUI_TutorialCutscene::ShowMessage(std::string_view textKey) {
    m_Label_SystemMessage->text = Util::Text(textKey);
    m_MessageRoot->setActive(true);
}
void GUI_TutorialCutscene::HideMessage() {
    m_Label_SystemMessage->text.clear();
    m_MessageRoot->setActive(false);
}

bool GUI_TutorialCutscene::OnTouched(SceneObject* target, bool pressed) {
    const bool taken = WindowDisplay::OnTouched(target, pressed);
    // An empty m_exitUnless means that no target is enforced. The focus button lies over the
    // target, so touching it counts as a hit.
    if (m_exitUnless.empty() || !target || target->name == m_exitUnless || target == &m_Button_Next_Focus->object()) {
        return taken;
    }
    // A touch elsewhere gives up the cutscene and turns the UI cameras back on. The main menu
    // returns too, except in the sniper view.
    GameFlow::StopCutscene();
    GuiScene()->Workspace()->EnableAllUICamera(true);
    if (!SniperViewManager::IS_SNIPER_VIEW) GuiScene()->ShowMainMenuGroup();
    return taken;
}

static const Named<GUI_TutorialCutscene> s_named;

}  // namespace game
