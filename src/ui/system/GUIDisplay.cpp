/*
 * Carries controls, game events, server messages, questions and ticks to the methods that a window
 * has registered. The registrations sit in lists that outlast a closing, so handlers test IsOpened
 * before they run. The work goes through Step, and a failed step in an event or message closes the
 * window, while a failed tick only ends that tick. Requests and questions belong to one opening
 * and are dropped when it ends.
 */
#include "ui/system/GUIDisplay.h"

#include "core/events/GameEventHandler.h"
#include "data/shown/LocalizedText.h"
#include "engine/Frame.h"
#include "handlers/OnRecvHandle.h"
#include "net/NetGame.h"
#include "net/messages/Protocol.h"
#include "ui/messages/GUI_CheckMsgbox.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

// Null without a scene, and also when the scene's manager for this type is no GUIManager.
GUIManager* GUIDisplay::GetMyGUIManager() const {
    const GUISceneBase* scene = OwnerScene();
    return scene ? dynamic_cast<GUIManager*>(scene->GetGUIManager(GuiManagerType())) : nullptr;
}
GUIScene* GUIDisplay::GuiScene() const {
    return dynamic_cast<GUIScene*>(OwnerScene());
}

// Controls

void GUIDisplay::Bind(Component& control, Event<void()>& list, const Callable<void()>& method,
                      std::function<void()> call) {
    BindDefaultControlEvent(control, list);
    // Rebinding a method replaces its old entry, whatever value that one carried. This also drops
    // the control's sound, so a sound has to be set after Bind, as BindControlEvent does. Plain
    // functions come with an empty method and are added each time.
    if (method) Unbind(control, list, method);
    const Callable<void()> bound(*this, [this, call = std::move(call)] {
        if (IsOpened() && !HoldCtrlEvent()) Step("a control", call);
    });
    list.add(bound);
    m_bindings.push_back({control.slot(), &list, method, bound});
}

void GUIDisplay::Unbind(const Component& control, Event<void()>& list, const Callable<void()>& method) {
    // The default handler is stored with an empty method, so unbinding a real method leaves it in
    // the list.
    std::erase_if(m_bindings, [&](const Binding& binding) {
        if (binding.control != control.slot() || binding.list != &list || binding.method != method) return false;
        list.remove(binding.bound);
        return true;
    });
    m_sfxIDs.erase(control.slot());
}

// Added before the bound methods, so that the sound plays before the control does its work.
void GUIDisplay::BindDefaultControlEvent(Component& control, Event<void()>& list) {
    // One default handler serves a control's list however many methods are bound to it; otherwise
    // one click would play the sound several times.
    const bool known = std::ranges::any_of(
        m_bindings, [&](const Binding& binding) { return binding.control == control.slot() && binding.list == &list; });
    if (known) return;
    const Callable<void()> handler(*this, [this, from = Ref<Component>(control)] {
        if (from) OnDefaultControlEvent(*from);
    });
    list.add(handler);
    m_bindings.push_back({control.slot(), &list, {}, handler});
}

void GUIDisplay::OnDefaultControlEvent(Component& control) {
    if (!IsOpened() || HoldCtrlEvent()) return;
    GUIManager* const manager = GetMyGUIManager();
    if (const std::string_view sfxID = GetSfxIDInControl(&control); !sfxID.empty()) {
        OnPlaySfx(control, sfxID);
        if (manager) manager->NotifyFromDisplayControl(*this, control, eControlEventType::PlaySFX);
    }
    OnControlEvent(control, eControlEventType::Unassigned);
    if (manager) manager->NotifyFromDisplayControl(*this, control, eControlEventType::Unassigned);
}

void GUIDisplay::BindControlToOnPlaySfx(Component& control, Event<void()>& list, std::string_view sfxID) {
    if (sfxID.empty()) return;
    BindDefaultControlEvent(control, list);
    // A control has one sound, and the last one set wins.
    m_sfxIDs[control.slot()] = sfxID;
}
std::string_view GUIDisplay::GetSfxIDInControl(const Component* control) const {
    const auto found = control ? m_sfxIDs.find(control->slot()) : m_sfxIDs.end();
    return found == m_sfxIDs.end() ? std::string_view() : found->second;
}
void GUIDisplay::OnPlaySfx(Component&, std::string_view sfxID) {
    SoundManager::Play_SFX(sfxID);
}
void GUIDisplay::OpenHelp(std::int64_t kind) {
    GUI_HelpInfoPopup::Open(kind);
}

// Events and messages

void GUIDisplay::ReceiveDispatchedEvents(std::initializer_list<std::string_view> eventIDs) {
    m_dispatchEventIDs.insert(eventIDs.begin(), eventIDs.end());
}
void GUIDisplay::ReceiveUpdatedEvents(std::initializer_list<std::string_view> eventIDs) {
    m_updateEventIDs.insert(eventIDs.begin(), eventIDs.end());
}

void GUIDisplay::DispatchGameEvent(std::string_view eventID, const EventParam& param) {
    for (const EventReceiver& receiver : m_eventReceivers) {
        // Checked for each receiver, because the one before may have closed the window.
        if (!IsOpened() || receiver.eventID != eventID) continue;
        if (!Step(eventID, [&] { receiver.run(param); })) return Close();
    }
    // Events that are only dispatched don't reach UpdateGameEvent, which runs the refreshers. So add them there.
    const auto waits = [&](const Refresher& part) { return part.eventIDs.contains(eventID); };
    if (IsOpened() && std::ranges::any_of(m_refreshers, waits)) GameEventHandler::Instance().AddUpdatedEvent(eventID);
    if (!IsOpened() || !m_dispatchEventIDs.contains(eventID)) return;
    if (!Step(eventID, [&] { OnDispatchGameEvent(eventID, param); })) Close();
}
void GUIDisplay::UpdateGameEvent(const EventIDs& eventIDs) {
    for (const Refresher& part : m_refreshers) {
        // A refresher that waits for two events runs once when both are in the set.
        const bool raised = std::ranges::any_of(part.eventIDs, [&](const auto& id) { return eventIDs.contains(id); });
        if (IsOpened() && raised && !Step("updated events", [&] { part.run(); })) return Close();
    }
    const bool mine = std::ranges::any_of(m_updateEventIDs, [&](const auto& id) { return eventIDs.contains(id); });
    if (IsOpened() && mine && !Step("updated events", [&] { OnUpdateGameEvent(eventIDs); })) Close();
}

void GUIDisplay::ReceiveGamePacket(ePACKET_ID protocol, const void* packet, const IPACKET_ERROR* error) {
    const MessageType* type = FindMessageType(protocol);
    if (!type) return;
    // Several receivers may wait for the same message. They are filed under the record index, not
    // under the protocol ID that arrives here.
    const auto [first, last] = m_packetReceivers.equal_range(type->record);
    for (auto receiver = first; receiver != last && IsOpened(); ++receiver) {
        if (!Step(type->name, [&] { receiver->second(packet, error); })) return Close();
    }
}
void GUIDisplay::AddPacketReceiver(std::uint16_t record, PacketReceiver receiver) {
    // Only reports a missing handler; the receiver is added all the same.
    CheckHandled(record);
    m_packetReceivers.emplace(record, std::move(receiver));
}
bool GUIDisplay::IsOut(std::uint16_t answer) const {
    const OpenRequests& requests = NetGame::Instance().Requests();
    return std::ranges::any_of(m_asked,
                               [&](const Asked& out) { return out.answer == answer && requests.Waits(out.request); });
}
bool GUIDisplay::IsOwnAnswer() const {
    // 0 counts as no answer, so outside of an answer's handling the result is false.
    const int answered = NetGame::Instance().Requests().Answered();
    return answered != 0 && std::ranges::count(m_asked, answered, &Asked::request) > 0;
}
bool GUIDisplay::SendOnce(Asked asked, std::initializer_list<std::uint16_t> others, const std::function<bool()>& send) {
    const OpenRequests& requests = NetGame::Instance().Requests();
    // Forgets requests that no longer wait, except the one being answered right now: IsOwnAnswer
    // must still find it if a receiver sends the next request.
    std::erase_if(m_asked,
                  [&](const Asked& out) { return !requests.Waits(out.request) && out.request != requests.Answered(); });
    const auto isInTheWay = [&](const Asked& out) {
        // A request without a row covers all rows. So row 7 is held up by an open request for row
        // 7 or for all, but not by one for row 8.
        const bool isSame = out.answer == asked.answer && (!out.row || !asked.row || out.row == asked.row);
        // For the other answers named by the caller the row doesn't matter.
        return requests.Waits(out.request) && (isSame || std::ranges::count(others, out.answer) > 0);
    };
    if (const auto waiting = std::ranges::find_if(m_asked, isInTheWay); waiting != m_asked.end()) {
        NetGame::Instance().RemindOfRequest(waiting->request);
        return false;
    }
    if (!send()) return false;
    // Without a handler the request is sent but not remembered, so it neither blocks a repeat nor
    // counts for IsAsking.
    if (!CheckHandled(asked.answer)) return true;
    // Read after sending, since before it the latest number would belong to an earlier request.
    // The type can't be null here, as CheckHandled has just found it.
    asked.request = requests.Latest(FindMessageType(asked.answer)->id);
    m_asked.push_back(asked);
    return true;
}
bool GUIDisplay::CheckHandled(std::uint16_t record) {
    const MessageType* const type = FindMessageType(record);
    const bool handled = type && OnRecvHandle::Find(type->id);
    if (type && !handled) QDebug::LogError("{0} has no handler, so nobody would hear it", type->name);
    return handled;
}

std::function<void(const MessageBox::Feedback&)> GUIDisplay::OnYes(const Callable<void()>& yes) {
    return [this, yes](const MessageBox::Feedback& answer) {
        // The window may have closed while the question was up.
        if (answer.Yes() && IsOpened()) Step("an answer", yes);
    };
}
void GUIDisplay::AskPlayer(const std::string& title, const std::string& question, const Callable<void()>& yes) {
    m_questions.push_back(MessageBox::Show(title.empty() ? Util::Text("UI_COMMON_NOTICE") : title, question,
                                           MessageBox::YesNo, {*this, OnYes(yes)}));
}
void GUIDisplay::AskToPay(PaidWith means, const std::string& question, const Callable<void()>& yes) {
    const bool isGold = means == PaidWith::Gold;
    m_questions.push_back(MessageBox::ShowCheckbox(
        {.messageID = std::string(MessageBox::GUIID_CHECKBOX_2BUTTON),
         .title = Util::Text(isGold ? "COMMON_UI_BUTTON_GOLD_BUNDLE_SPEED_UP_TITLE" : "COMMON_UI_TITLE_NOTICE"),
         .message = question,
         .CheckBoxText = Util::Text("SHOP_GEM_BILLING_CHECK_PASS"),
         .PlayerPrefsKey = std::string(isGold ? GUI_CheckMsgbox::USE_GOLD : GUI_CheckMsgbox::USE_RESOURCE),
         .CheckTimer = true},
        {*this, OnYes(yes)}));
}
void GUIDisplay::TakeBackQuestions() {
    // The list is emptied before the boxes are removed, so a call that came back here would not
    // remove them twice.
    for (const int question : std::exchange(m_questions, {})) MessageBox::Remove(question);
}

// Ticks

void GUIDisplay::ProcessPostOnOpen() {
    for (const Tick& tick : m_ticks) run(Repeat(tick));
}
void GUIDisplay::ProcessPostOnClose(bool) {
    // Without this, an answer to the earlier opening would count as the window's own after it
    // opens again, and an open request would still block new ones.
    m_asked.clear();
    TakeBackQuestions();
}
// The first run comes as soon as the opening is over, not one period later.
Routine GUIDisplay::Repeat(Tick tick) {
    while (IsOpening()) co_await nextFrame();
    for (;;) {
        // A failed run ends this tick until the window opens again; other ticks go on.
        if (!Step("a tick", [&] { tick.run(); })) co_return;
        // The pause starts after the run, so a period of 0.5 seconds is the gap between runs, and
        // slow runs push the later ones back.
        co_await realSeconds(tick.seconds);  // a battle below the window may be paused
    }
}

}  // namespace game
