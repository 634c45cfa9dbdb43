/*
 * Passes a button's states from a controller to its receivers, and from a receiver to the
 * decorators on its object. Receivers register in awake or Initialize, which marks the list as
 * unsorted; the sort waits for the next round of calls. A receiver that starts or is enabled later
 * asks the controller for LastOrders and plays them at once. The lists may still hold references
 * to destroyed objects, so these are checked before use.
 */
#include "ui/buttons/UIXDecoController.h"

#include "engine/Named.h"

namespace game {

// The controller

Widget* UIXDecoController::Widget() const {
    return (m_tweenObject ? *m_tweenObject : object()).get<game::Widget>();
}

void UIXDecoController::RegisterReceiver(UIXDecoReceiver& receiver) {
    // awake and Initialize both register, so a receiver that is already known must not be added
    // twice.
    if (std::ranges::find(m_repoReceiver, &receiver, &Ref<UIXDecoReceiver>::get) != m_repoReceiver.end()) return;
    m_repoReceiver.emplace_back(receiver);
    m_dirtyRepo = true;
}
void UIXDecoController::UnregisterReceiver(const UIXDecoReceiver& receiver) {
    std::erase_if(m_repoReceiver, [&](const auto& known) { return known.get() == &receiver; });
}
UIXDecoReceiver* UIXDecoController::FindReceiver(int identifier) const {
    const auto found = std::ranges::find_if(
        m_repoReceiver, [&](const auto& receiver) { return receiver && receiver->m_identifier == identifier; });
    return found == m_repoReceiver.end() ? nullptr : found->get();
}

// The controller's own object comes first, since others may multiply by its colour. Receivers that show and hide
// objects come before the rest.
void UIXDecoController::SortReceivers() {
    if (!m_dirtyRepo) return;
    // Works on a copy, because Initialize registers the receiver and may lengthen m_repoReceiver.
    // It has to run before the sort, as it finds out the SortingOrder used below.
    for (const auto& receiver : std::vector<Ref<UIXDecoReceiver>>(m_repoReceiver)) {
        if (receiver) receiver->Initialize();
    }
    // The sort key dereferences the receivers, so destroyed ones must go first.
    std::erase_if(m_repoReceiver, [](const auto& receiver) { return !receiver; });
    std::ranges::stable_sort(m_repoReceiver, {}, [&](const auto& receiver) {
        const int id = receiver->m_identifier;
        // false sorts before true, and negated numbers put larger ones first. With the rest equal,
        // identifiers 0, 1 and 3 come out as 3, 1, 0. Equal keys keep their earlier order.
        return std::tuple(&receiver->object() != &object(), -receiver->SortingOrder(), id == 0, -id);
    });
    m_dirtyRepo = false;
}
template <class Call>
void UIXDecoController::ForEachReceiver(const Call& call) {
    SortReceivers();
    // A copy again, so that a call may add or remove receivers. One added meanwhile waits for the
    // next round.
    for (const auto& receiver : std::vector<Ref<UIXDecoReceiver>>(m_repoReceiver)) {
        if (receiver) call(*receiver);
    }
}

void UIXDecoController::Play(DecoStates orders, bool immediate) {
    // Empty orders change nothing: the look and m_orders stay as they were.
    if (orders.Empty()) return;
    m_orders = orders;
    ForEachReceiver([&](UIXDecoReceiver& receiver) { receiver.OnPlay(orders, immediate); });
}
void UIXDecoController::SaveDefaultValue() {
    ForEachReceiver([](UIXDecoReceiver& receiver) { receiver.SaveDefaultValue(); });
}
void UIXDecoController::SetDefaultState() {
    ForEachReceiver([](UIXDecoReceiver& receiver) { receiver.SetDefaultState(); });
}

// A null identifier means all receivers; 0 can't stand for that, as it can be asked for like other
// identifiers. Receivers whose object has no T are passed over.
template <class T>
static void Write(const std::vector<Ref<UIXDecoReceiver>>& receivers, const int* identifier, std::string T::*field,
                  std::string_view value) {
    for (const auto& receiver : receivers) {
        T* widget =
            receiver && (!identifier || receiver->m_identifier == *identifier) ? receiver->object().get<T>() : nullptr;
        if (widget) widget->*field = value;
    }
}
void UIXDecoController::SetSubSprite(int identifier, std::string_view spriteName) {
    Write(m_repoReceiver, &identifier, &Sprite::spriteName, spriteName);
}
void UIXDecoController::SetAllSubSprite(std::string_view spriteName) {
    Write(m_repoReceiver, nullptr, &Sprite::spriteName, spriteName);
}
void UIXDecoController::SetSubText(int identifier, std::string_view text) {
    Write(m_repoReceiver, &identifier, &Label::text, text);
}
void UIXDecoController::SetAllSubText(std::string_view text) {
    Write(m_repoReceiver, nullptr, &Label::text, text);
}

// Receivers

UIXDecoController* UIXDecoReceiver::Controller() {
    // If m_parent is set, it is asked on each call and its answer replaces m_controller, even with
    // null. Otherwise m_controller stays as it is.
    if (m_parent) m_controller = Ref<UIXDecoController>(m_parent->get<UIXDecoController>());
    return m_controller;
}
Widget* UIXDecoReceiver::OwnerWidget() {
    return Controller() ? m_controller->Widget() : nullptr;
}

void UIXDecoReceiver::awake() {
    if (Controller()) m_controller->RegisterReceiver(*this);
}
void UIXDecoReceiver::start() {
    m_started = true;
    Initialize();
    CatchUp();
}
void UIXDecoReceiver::onEnable() {
    // Before start there is nothing to do here, since start catches up itself.
    if (m_started) CatchUp();
}
void UIXDecoReceiver::CatchUp() {
    if (Controller()) OnPlay(m_controller->LastOrders(), true);
}

void UIXDecoReceiver::Initialize() {
    // The flag is set before the work, so a call that comes back here from a decorator ends at
    // once.
    if (std::exchange(m_inited, true)) return;
    for (Component* component : object().components()) {
        auto* decorator = dynamic_cast<UIXDecoratorBase*>(component);
        // Decorators that are disabled at this moment are left out. RegisterDecorator can add them
        // later.
        if (!decorator || !decorator->enabled()) continue;
        decorator->Initialize();
        m_repoDeco.emplace_back(*decorator);
        m_sortingOrder = std::max(m_sortingOrder, decorator->SortingOrder());
    }
    if (Controller()) m_controller->RegisterReceiver(*this);
}
void UIXDecoReceiver::RegisterDecorator(UIXDecoratorBase& decorator) {
    // This may already add the decorator, so the search for it has to come after.
    Initialize();
    if (std::ranges::find(m_repoDeco, &decorator, &Ref<UIXDecoratorBase>::get) != m_repoDeco.end()) return;
    decorator.Initialize();
    m_repoDeco.emplace_back(decorator);
    m_sortingOrder = std::max(m_sortingOrder, decorator.SortingOrder());
    if (Controller()) decorator.PlayState(m_controller->LastOrders(), true);
}

void UIXDecoReceiver::OnPlay(DecoStates orders, bool immediate) {
    // Orders can arrive before start has run, when the decorators may not have been gathered yet.
    Initialize();
    for (const auto& decorator : m_repoDeco) {
        if (decorator) decorator->PlayState(orders, immediate);
    }
}
void UIXDecoReceiver::SaveDefaultValue() {
    for (const auto& decorator : m_repoDeco) {
        if (decorator) decorator->SaveDefaultValue();
    }
}
void UIXDecoReceiver::SetDefaultState() {
    Initialize();
    for (const auto& decorator : m_repoDeco) {
        if (decorator) decorator->SetDefaultState();
    }
}

static const Named<UIXDecoController> s_controller;
static const Named<UIXDecoReceiver> s_receiver;

}  // namespace game
