/*
 * Places the UI's widgets, works out how they look, and turns touches into their events. An
 * anchored rect measures its targets in its parent's space and passes the result to
 * setLocalRect(); those that follow their target in every frame are listed in s_anchored. The
 * controls share a pattern: touch methods alter a state or value, changed() brings the value and
 * the looks into line, and a callback runs while `current` names its sender. In Button,
 * ProgressBar and Input, a `current` that is already set suppresses the callback, whereas Toggle
 * and PopupList call it regardless.
 */
#include "engine/Widgets.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "engine/Camera.h"
#include "engine/FontSizePreset.h"
#include "engine/FrameSteps.h"
#include "engine/InputFilter.h"
#include "engine/Text.h"
#include "engine/TextPrinter.h"
#include "engine/Tween.h"

namespace engine {

// Empty until setUiSize is called; until then the UI is as large as the screen.
static std::optional<Vec2> s_uiSize;
static std::vector<Ref<UIRect>> s_anchored;  // those whose anchors are updated in every frame
static std::vector<Toggle*> s_toggles;

Vec2 uiSize() {
    return s_uiSize.value_or(screenSize());
}
void setUiSize(Vec2 units) {
    s_uiSize = units;
}

// Pivots count row by row from the top left, three to a row, and y points up. Value 0 gives (0,
// 1); value 5 gives 5 % 3 = 2 and 5 / 3 = 1, so (1, 0.5), the middle of the right edge.
Vec2 pivotOffset(Pivot pivot) {
    const int place = static_cast<int>(pivot);
    return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}

// UIRect

static void Follow(UIRect& rect) {
    if (!rect.isAnchored() || rect.updateAnchorsOn != AnchorUpdate::OnUpdate) return;
    // A rect can come here repeatedly, from onEnable and setAnchor, but is listed once.
    if (std::find(s_anchored.begin(), s_anchored.end(), &rect) == s_anchored.end()) s_anchored.emplace_back(rect);
}

void UIRect::onEnable() {
    // With OnStart, the anchors wait for start().
    if (!isAnchored() || updateAnchorsOn == AnchorUpdate::OnStart) return;
    updateAnchors();
    Follow(*this);
}
void UIRect::start() {
    if (updateAnchorsOn == AnchorUpdate::OnStart) updateAnchors();
}

// Ties the left and bottom edges to the target's left and bottom, and the right and top edges to
// its right and top, each moved by a fixed distance. A margin of 10 all round is therefore 10, 10,
// -10, -10. An inactive rect only stores the anchors and isn't placed here.
void UIRect::setAnchor(SceneObject* target, int left, int bottom, int right, int top) {
    for (Anchor* anchor : {&leftAnchor, &bottomAnchor, &rightAnchor, &topAnchor}) anchor->target = target;
    leftAnchor.relative = bottomAnchor.relative = 0;
    rightAnchor.relative = topAnchor.relative = 1;
    leftAnchor.absolute = left;
    bottomAnchor.absolute = bottom;
    rightAnchor.absolute = right;
    topAnchor.absolute = top;
    if (!active()) return;
    updateAnchors();
    Follow(*this);
}

// The target's edges in the space of `rect`'s parent. Without a UIRect, as on a camera, those of the whole screen.
static Rect SeenBy(const UIRect& rect, const SceneObject& target) {
    const auto* other = target.get<UIRect>();
    const Rect area = other ? other->localRect() : Rect{-uiSize().x / 2, -uiSize().y / 2, uiSize().x, uiSize().y};
    // World space is the step between the two: the target's corners go out to the world and from
    // there into the parent's space. Without a parent, world coordinates are the local ones.
    Vec3 low = target.toWorld({area.x, area.y, 0}), high = target.toWorld({area.right(), area.top(), 0});
    if (const SceneObject* parent = rect.object().parent()) {
        low = parent->toLocal(low);
        high = parent->toLocal(high);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// An edge without a target stays where it is. With a target at x = -480 and 960 wide, a relative
// part of 1 and an absolute one of -10 give -480 + 960 - 10 = 470. All four edges are computed
// before setLocalRect, because that changes the position and size they are derived from.
void UIRect::updateAnchors() {
    if (!isAnchored()) return;
    const Vec3 place = object().localPosition;
    const Rect now = localRect();
    const auto edge = [&](const Anchor& anchor, bool across, float before) {
        if (!anchor.target) return before;
        const Rect target = SeenBy(*this, *anchor.target);
        const float from = across ? target.x : target.y, size = across ? target.width : target.height;
        return from + size * anchor.relative + static_cast<float>(anchor.absolute);
    };
    const float left = edge(leftAnchor, true, place.x + now.x), right = edge(rightAnchor, true, place.x + now.right());
    const float bottom = edge(bottomAnchor, false, place.y + now.y), top = edge(topAnchor, false, place.y + now.top());
    setLocalRect({left, bottom, right - left, top - bottom});
}

void updateAnchors() {
    // Drops destroyed rects before the loop uses them, as well as those that no longer need
    // updates. An inactive one gets back into the list through onEnable.
    std::erase_if(s_anchored, [](const Ref<UIRect>& rect) {
        return !rect || !rect->active() || !rect->isAnchored() || rect->updateAnchorsOn != AnchorUpdate::OnUpdate;
    });
    for (const Ref<UIRect>& rect : s_anchored) {
        guarded([&] { return "the anchors" + ofWhom(rect); }, [&] { rect->updateAnchors(); });
    }
}

// Clockwise from the bottom left: bottom left, top left, top right, bottom right.
std::array<Vec3, 4> UIRect::worldCorners() const {
    const Rect area = localRect();
    return {object().toWorld({area.x, area.y, 0}), object().toWorld({area.x, area.top(), 0}),
            object().toWorld({area.right(), area.top(), 0}), object().toWorld({area.right(), area.y, 0})};
}

// Multiplies the alphas of all rects above, so 0.5 inside 0.5 gives 0.25. Parents without a UIRect
// are passed over.
float UIRect::finalAlpha() const {
    float seen = alpha;
    for (const SceneObject* at = object().parent(); at; at = at->parent()) {
        if (const auto* above = at->get<UIRect>()) seen *= above->alpha;
    }
    return seen;
}

// Widget and Panel

Rect Widget::localRect() const {
    // The pivot is the origin of the widget's own space. A widget of 100 by 40 with a central
    // pivot covers -50 to 50 and -20 to 20.
    const Vec2 offset = pivotOffset(pivot);
    const float w = static_cast<float>(width), h = static_cast<float>(height);
    return {-offset.x * w, -offset.y * h, w, h};
}
// Takes a rect in the parent's space, while localRect() answers in the widget's own. For {10, 20,
// 100, 40} and a central pivot, the object moves to (60, 40). The size is rounded to whole units,
// and z stays as it was.
void Widget::setLocalRect(const Rect& rect) {
    const Vec2 offset = pivotOffset(pivot);
    width = static_cast<int>(std::lround(rect.width));
    height = static_cast<int>(std::lround(rect.height));
    object().localPosition.x = rect.x + rect.width * offset.x;
    object().localPosition.y = rect.y + rect.height * offset.y;
    if (autoResizeCollider) resizeCollider();
}
void Widget::resizeCollider() {
    auto* box = object().get<BoxCollider>();
    if (!box) return;
    const Rect area = localRect();
    box->center = {area.center().x, area.center().y, 0};
    box->size = {area.width, area.height, 0};
}
Panel* Widget::panel() const {
    return object().getAbove<Panel>();
}

// What the widget is drawn with. Neighbours with the same atlas or font share one draw call, and each draw call has its
// own render queue.
static std::string DrawnWith(const Widget& widget) {
    if (const auto* label = dynamic_cast<const Label*>(&widget)) return "font " + label->fontName;
    if (const auto* sprite = dynamic_cast<const Sprite*>(&widget)) {
        return (sprite->grayscale ? "gray " : "atlas ") + sprite->atlasName;
    }
    // A plain Widget draws nothing itself; the empty string tells renderQueue to leave it out.
    return typeid(widget) == typeid(Widget) ? "" : std::to_string(widget.slot());
}
// Counts the changes of atlas or font among the panel's widgets in depth order, up to this one.
// With a starting queue of 3000, widgets drawn with A, B, B, A get 3000, 3001, 3001 and 3002. The
// result is -1 for a widget that has no panel, isn't visible or draws nothing.
int Widget::renderQueue() const {
    const Panel* under = panel();
    if (!under || !isVisible() || DrawnWith(*this).empty()) return -1;
    auto widgets = under->object().getAll<Widget>();
    // Widgets under a nested panel belong to that panel's queues, not to this one's.
    std::erase_if(widgets,
                  [&](const Widget* widget) { return widget->panel() != under || DrawnWith(*widget).empty(); });
    // The sort is stable, so widgets of equal depth keep their order from getAll.
    std::stable_sort(widgets.begin(), widgets.end(), [](auto* a, auto* b) { return a->depth < b->depth; });
    // Starts one too low, because the first widget always differs from the empty `last` and raises
    // it.
    int queue = under->startingRenderQueue - 1;
    std::string last;
    for (const Widget* widget : widgets) {
        if (std::string with = DrawnWith(*widget); with != last) {
            last = std::move(with);
            ++queue;
        }
        if (widget == this) break;
    }
    return queue;
}

Vec2 Panel::viewSize() const {
    return clipping == Clipping::None ? uiSize() : Vec2{clipRegion.width, clipRegion.height};
}
// The x and y of clipRegion are its centre, not a corner. Without clipping, the panel covers the
// whole UI around its own origin.
Rect Panel::localRect() const {
    const Vec2 size = viewSize();
    const Vec2 middle = clipping == Clipping::None ? Vec2() : Vec2{clipRegion.x, clipRegion.y} + clipOffset;
    return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}
void Panel::setLocalRect(const Rect& rect) {
    if (clipping == Clipping::None) return;
    // Undoes localRect(): the rect comes in the parent's space, so the object's position and
    // clipOffset are taken off again.
    const Vec2 middle = rect.center() - Vec2{object().localPosition.x, object().localPosition.y} - clipOffset;
    clipRegion = {middle.x, middle.y, rect.width, rect.height};
}
// Tells how far content from `low` to `high` must move to sit properly in the view, less its soft
// border. Content that fits is brought inside: in a view from 0 to 100, 90 to 130 moves by -30.
// Larger content must leave no gap at either end: 20 to 200 moves by -20, and -150 to 80 by +20.
Vec3 Panel::constrainOffset(Vec2 low, Vec2 high) const {
    const Rect view = localRect();
    const Vec2 soft = clipping == Clipping::Soft ? clipSoftness : Vec2();
    const auto shift = [](float low, float high, float from, float to) {
        if (high - low > to - from) return low > from ? from - low : high < to ? to - high : 0;
        return low < from ? from - low : high > to ? to - high : 0;
    };
    return {shift(low.x, high.x, view.x + soft.x, view.right() - soft.x),
            shift(low.y, high.y, view.y + soft.y, view.top() - soft.y), 0};
}

// Label

std::string Label::shownText() const {
    if (!markup) return text;
    std::string shown;
    for (std::size_t at = 0; at < text.size();) {
        // A length of 0 means that no markup starts here, so the byte is copied as text.
        if (const std::size_t length = markupLength(text, at)) {
            at += length;
        } else {
            shown += text[at++];
        }
    }
    return shown;
}

// Lays the text out glyph by glyph. `line` is the width of the current line and `word` that of the
// word at its end. If glyphs are 10 wide and the label 100, the fourth b of "aaaaaa bbbbbb"
// doesn't fit: the three before it move down, and the new line starts at 30. Empty text has no
// lines and thus no height.
Vec2 Label::printedSize() const {
    const std::string shown = shownText();
    const float size = static_cast<float>(renderingFontSize()), most = static_cast<float>(width);
    const bool wraps = overflow != LabelOverflow::ResizeFreely, byWord = !ignoreWordBreak();
    float widest = 0, line = 0, word = 0;
    int lines = shown.empty() ? 0 : 1;
    for (std::size_t at = 0; at < shown.size();) {
        const char32_t character = nextCodePoint(shown, at);
        const float wide = glyphAdvance(character, size) + static_cast<float>(spacingX);
        // A line takes at least one glyph, even one wider than the label; otherwise empty lines
        // would be counted.
        const bool full = wraps && line > 0 && line + wide > most;
        if (character == '\n' || full) {
            if (maxLines > 0 && lines == maxLines) break;
            ++lines;
            line = full && byWord && word < line && character != ' ' ? word : 0;  // the whole word wraps
        }
        word = character == ' ' || character == '\n' ? 0 : word + wide;
        if (character != '\n') line += wide;
        widest = std::max(widest, line);
    }
    return {widest, static_cast<float>(lines) * (size + static_cast<float>(spacingY))};
}

// Always and Ignore decide by themselves. Otherwise the ignoresWordBreak callback decides, and it
// gets the text only with TextDependency; without a callback, words are kept whole.
bool Label::ignoreWordBreak() const {
    if (wordBreak == WordBreak::Always || wordBreak == WordBreak::Ignore) return wordBreak == WordBreak::Ignore;
    return ignoresWordBreak && ignoresWordBreak(wordBreak == WordBreak::TextDependency ? text : std::string());
}

Alignment Label::shownAlignment() const {
    const int column = static_cast<int>(pivot) % 3;
    constexpr Alignment kByPivot[] = {Alignment::Left, Alignment::Center, Alignment::Right};
    const Alignment chosen = alignment == Alignment::Automatic ? kByPivot[column] : alignment;
    // Only left-aligned text with right-to-left characters and room for more than one line can be
    // turned to the right. What a user types is judged by how it starts, other text by the
    // language.
    if (!autoAlignForArabic || maxLines == 1 || chosen != Alignment::Left || !hasRightToLeft(text)) return chosen;
    return (userTypingText ? !startsLeftToRight(text) : isRTLLanguage) ? Alignment::Right : chosen;
}

// A custom fixed size goes before the one looked up for the font, and is held between 0 and
// kLargestFontSize. Labels that can show emoji keep their own fontSize.
int Label::renderingFontSize() const {
    if (!fixedFontSize || canSupportEmoji()) return fontSize;
    return customFixedFontSize ? std::clamp(*customFixedFontSize, 0, kLargestFontSize)
                               : fixedFontSizeOf(fontName, fontSize);
}

// Sprite

void Sprite::makePixelPerfect() {
    if (!atlas) return;
    const auto picture = atlas->sprites.find(spriteName);
    // Without an atlas or a picture of that name, the size stays as it is.
    if (picture == atlas->sprites.end()) return;
    width = static_cast<int>(std::lround(picture->second.width));
    height = static_cast<int>(std::lround(picture->second.height));
}

// Button

void UIButtonBase::click() {
    if (!tap(object())) log(describe() + " can't be clicked");
}

// Adds the collider if it is missing, so callers can use the reference without a check.
BoxCollider& Button::TouchArea() const {
    return object().getOrAdd<BoxCollider>();
}
bool Button::isEnabled() const {
    return enabled() && TouchArea().enabled();
}
// Disabling turns off only the collider and leaves the component enabled. Enabling turns on both,
// since isEnabled() needs both.
void Button::setIsEnabled(bool enabled) {
    if (isEnabled() == enabled) return;
    TouchArea().setEnabled(enabled);
    if (enabled) setEnabled(true);
    setState(enabled ? ButtonState::Normal : ButtonState::Disabled);
}
const Color& Button::colorOf(ButtonState state) {
    // The normal colour is read from the target, so Init must come before m_normal is used.
    Init();
    const Color* const colors[] = {&m_normal, &hover, &pressed, &disabledColor};
    return *colors[static_cast<std::size_t>(state)];
}

void Button::awake() {
    TouchArea();
}
void Button::onInit() {}
// Remembers the target's own colour and sprite as the normal look. This has to happen before
// setState first changes them, or a pressed colour could be taken for the normal one. The flag is
// set at the start, so onInit may call setState or colorOf without coming back here.
void Button::Init() {
    if (std::exchange(m_inited, true)) return;
    if (tweenTarget) {
        if (const auto* widget = tweenTarget->get<Widget>()) m_normal = widget->color;
        if (const auto* sprite = tweenTarget->get<Sprite>(); sprite && normalSprite.empty()) {
            normalSprite = sprite->spriteName;
        }
    }
    onInit();
}
void Button::onEnable() {
    setState(isEnabled() ? ButtonState::Normal : ButtonState::Disabled, true);
}
void Button::onDisable() {
    if (m_inited && m_state != ButtonState::Disabled) setState(ButtonState::Normal, true);
}

// Shows the state on the target. An unchanged state is skipped unless `instant` is set, which
// onEnable uses to apply the look in any case.
void Button::setState(ButtonState state, bool instant) {
    Init();
    const bool changed = std::exchange(m_state, state) != state;
    if (!tweenTarget || (!changed && !instant)) return;
    const std::string* const sprites[] = {&normalSprite, &hoverSprite, &pressedSprite, &disabledSprite};
    if (auto* widget = tweenTarget->get<Widget>()) {
        // A tween that is still running would overwrite the new colour.
        cancelTweens(*tweenTarget);
        const Color& color = colorOf(state);
        instant || duration <= 0 ? void(widget->color = color) : void(tint(tweenTarget, color, duration));
    }
    if (auto* sprite = tweenTarget->get<Sprite>()) {
        const std::string& name = *sprites[static_cast<int>(state)];
        // A state without a sprite of its own shows the normal one; if that is missing too, the
        // sprite stays.
        if (!name.empty() || !normalSprite.empty()) sprite->spriteName = name.empty() ? normalSprite : name;
        if (pixelSnap) sprite->makePixelPerfect();
    }
}

void Button::touchClicked() {
    // Clicks raised from within the callbacks below are ignored.
    if (current || !isEnabled()) return;
    current = *this;
    onClick();
    onClickGlobal(*this);
    current = nullptr;
}
void Button::touchPressed(bool down) {
    if (isEnabled()) setState(down ? ButtonState::Pressed : ButtonState::Normal);
}
void Button::touchHovered(bool over) {
    if (isEnabled()) setState(over ? ButtonState::Hover : ButtonState::Normal);
}
void Button::touchDraggedOver(SceneObject*) {
    if (isEnabled()) setState(ButtonState::Pressed);
}
void Button::touchDraggedOut(SceneObject*) {
    if (isEnabled()) setState(ButtonState::Normal);
}

// ProgressBar, Slider, Toggle, PopupList

void ProgressBar::changed() {
    float kept = value > 0 ? std::min<float>(value, 1) : 0;  // also 0 for 0 / 0, which is no number
    // Snaps to evenly spaced values, both ends included. With 5 steps there are 4 intervals: 0.3 *
    // 4 = 1.2 rounds to 1, which gives 0.25.
    if (steps > 1) kept = std::round(kept * static_cast<float>(steps - 1)) / static_cast<float>(steps - 1);
    value.set(kept);
    // The value is corrected even when the callback is suppressed.
    if (current) return;
    current = *this;
    onChange();
    current = nullptr;
}

// Goes through the same calls as a finger, so onDragFinished comes after the new value.
void Slider::slideTo(float part) {
    touchPressed(true);
    value = part;
    touchPressed(false);
}
void Slider::touchPressed(bool down) {
    if (!down) onDragFinished();
}

void Toggle::onEnable() {
    object().getOrAdd<BoxCollider>();
    s_toggles.push_back(this);
}
void Toggle::onDisable() {
    // s_toggles holds plain pointers, so a toggle must leave it when it is disabled.
    std::erase(s_toggles, this);
}
void Toggle::touchClicked() {
    // The chosen toggle of a group can't be clicked off, unless the group may have none. Group 0
    // means no group.
    if (value && group != 0 && !optionCanBeNone) return;
    value = !value;
}
void Toggle::changed() {
    if (activeSprite) activeSprite->alpha = value ? 1.0f : 0.0f;
    if (value && group != 0) {
        // The loop runs over a copy, so s_toggles may change meanwhile without breaking the
        // iteration.
        for (Toggle* other : std::vector(s_toggles)) {
            if (other != this && other->group == group) other->value = false;
        }
    }
    // Saved and restored rather than cleared: if onChange switches another toggle, `current` names
    // the outer one again afterwards.
    const Ref<Toggle> before = std::exchange(current, Ref<Toggle>(*this));
    onChange();
    current = before;
}

void PopupList::choose(std::string_view item) {
    // Items can be chosen only while the list is open, and only from its own entries.
    if (!m_open || std::find(items.begin(), items.end(), item) == items.end()) return;
    close();
    value = std::string(item);
}
void PopupList::changed() {
    current = *this;
    onChange();
    current = nullptr;
}

// Input

static char32_t Validated(InputValidation rule, std::string_view before, char32_t character) {
    const bool digit = character >= '0' && character <= '9';
    const bool letter = (character | 32) >= 'a' && (character | 32) <= 'z';
    switch (rule) {
        case InputValidation::None:
            return character;
        case InputValidation::Integer:
            return digit || (character == '-' && before.empty()) ? character : 0;
        case InputValidation::Float:
            // A second point fails this test and the next, so "1.2.3" becomes "1.23".
            if (character == '.' && before.find('.') == before.npos) return character;
            return digit || (character == '-' && before.empty()) ? character : 0;
        case InputValidation::Alphanumeric:
            return digit || letter ? character : 0;
        case InputValidation::Username:
            return digit ? character : letter ? (character | 32) : 0;
        case InputValidation::Name:
            // Capitalises the start of each word and lowers the rest: "jOHN smith" becomes "John
            // Smith".
            if (letter) return before.empty() || before.back() == ' ' ? character & ~char32_t(32) : character | 32;
            return character > 127 || character == '\'' || (character == ' ' && !before.empty()) ? character : 0;
        case InputValidation::Filename:
            return std::u32string_view(U":/\\<>|^*;\"\n").find(character) == std::u32string_view::npos ? character : 0;
    }
    return 0;
}

bool Input::isSelected() const {
    return UiCamera::selectedObject.get() == &object();
}
void Input::setSelected(bool selected) {
    // Deselecting an input that isn't selected does nothing, so it can't take the selection from
    // another object.
    if (selected || isSelected()) UiCamera::select(selected ? &object() : nullptr);
}
void Input::awake() {
    object().getOrAdd<BoxCollider>();
    ShowText();
}

// Appends what passes the checks. Each character is judged against the text accepted so far; a
// rejected one is skipped, but the first that exceeds characterLimit ends the loop. An onValidate
// callback replaces the built-in rule, and value is assigned once, at the end.
void Input::type(std::string_view text) {
    if (refusesInput && refusesInput(text)) return;
    std::string whole = value;
    for (std::size_t at = 0; at < text.size();) {
        char32_t character = nextCodePoint(text, at);
        character = onValidate ? onValidate(character) : Validated(validation, whole, character);
        if (character == 0) continue;
        std::string longer = whole;
        appendCodePoint(longer, character);
        if (characterLimit > 0 && units(longer) > static_cast<std::size_t>(characterLimit)) break;
        whole = std::move(longer);
    }
    value = whole;
}
void Input::erase(int characters) {
    std::string whole = value;
    // Removes whole UTF-8 characters: first the continuation bytes, whose top bits are 10, then
    // the leading byte. For a two-byte "é", one round removes both.
    for (; characters > 0 && !whole.empty(); --characters) {
        while (whole.size() > 1 && (whole.back() & 0xC0) == 0x80) whole.pop_back();
        whole.pop_back();
    }
    value = whole;
}
void Input::submit() {
    if (!active() || current) return;
    current = *this;
    onSubmit();
    current = nullptr;
}
void Input::touchSelected(bool) {
    // The default text depends on the selection, so the label is refreshed when that changes.
    ShowText();
}
void Input::touchKey(Key key) {
    if (key == Key::Enter) submit();
    if (key == Key::Backspace) erase();
}
void Input::changed() {
    // type() keeps to the limit itself; this also covers a value set in another way.
    if (characterLimit > 0) value.set(cut(*value, static_cast<std::size_t>(characterLimit)));
    ShowText();
    if (current) return;
    current = *this;
    onChange();
    current = nullptr;
}
void Input::ShowText() {
    if (!label) return;
    const std::string& typed = value;
    // The default text shows only while the input is empty and not selected, and is never masked.
    // Hidden input shows one star for each unit of the typed text.
    label->text = typed.empty() && !isSelected() ? *defaultText : hidden ? std::string(units(typed), '*') : typed;
}

}  // namespace engine
