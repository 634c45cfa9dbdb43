// The base of all windows, popups, bars and plates. A window declares once, in OnBuilt, what it listens to. Its methods
// are then called only while it is open:
//     void GUI_MailWindow::OnBuilt() {
//         using Me = GUI_MailWindow;
//         TakeParam(m_param);                                 // what Open<GUI_MailWindow>({…}) hands over
//         Draws(&Me::ShowMails, {ID::DATA_BASE_INFO_MAIL});   // as it opens, and after each of these events
//         Asks(&Me::AskForMails);                             // as it opens, and after each login
//         BindControlEvent(btn_Next, &Me::OnTurn, 1);         // a click calls OnTurn(1)
//         BindSheetEvent(sheetMail, eSheetEvent::ItemNotify, &Me::OnReadMail);
//         BindHelp(btn_Help, CLIENT_HELP_POPUP_INFO::KIND_MAIL);
//         ReceiveGameEvent(&Me::OnRewarded);                  // takes a const MAIL_REWARDED&
//         ReceivePacket(&Me::OnDeleted);                      // takes a const proto::GS_MAIL_DELETE_ACK&
//         Every(500ms, &Me::Tick);                            // while it is open, from the next frame on
//     }
#pragma once
#include <algorithm>
#include <chrono>

#include "core/content/Defines.h"
#include "core/events/EventHandlerBase.h"
#include "core/events/EventParam.h"
#include "events/GameEvent.h"
#include "net/ePACKET_ID.h"
#include "ui/system/GUIDisplayBase.h"
#include "ui/system/GUIManager.h"

namespace game {
using namespace std::chrono_literals;
namespace ID = GameEvent::ID;

class GUIScene;
namespace MessageBoxDefine {
struct Feedback;
}

template <std::derived_from<GUIDisplayBase> D>
D* Open();  // this and the next two are defined in GUIScene.h
template <std::derived_from<GUIDisplayBase> D, std::same_as<Param> P>
D* Open(const P& param);
template <std::derived_from<GUIDisplayBase> D>
D* Open(typename D::PARAM param);

inline constexpr std::string_view kClickSound = Defines::SFX_UI_BUTTON_CLICK;

class GUIDisplay : public GUIDisplayBase {
public:
    // The free function Open<GUI_X>({...}) again, which GUIDisplayBase::Open would hide inside of a window.
    using GUIDisplayBase::Open;
    template <class D>
    static D* Open() {
        return game::Open<D>();
    }
    template <class D, std::same_as<Param> P>
    static D* Open(const P& param) {
        return game::Open<D>(param);
    }
    template <class D>
    static D* Open(typename D::PARAM param) {
        return game::Open<D>(std::move(param));
    }

    Setting<int> m_displayLayerID{"m_displayLayerID", 2};
    Setting<int> m_displayLayerDepth{"m_displayLayerDepth", 1};

    int DisplayLayerID() const override { return m_displayLayerID; }
    int DisplayLayerDepth() const override { return m_displayLayerDepth; }
    GUIManagerBase* GuiManager() const override { return GetMyGUIManager(); }
    GUIManager* GetMyGUIManager() const;
    GUIScene* GuiScene() const;
    bool UseAnyKeyInput() const override { return false; }
    bool UseAnyTouchInput() const override { return false; }

    using GUIDisplayBase::Show;
    static void Show(Component* control, bool shown);  // the functions of Controls.h, which the one above would hide
    static void Show(SceneObject* group, bool shown);

    // Whether an AskOnce request of this window still waits for one of these answers.
    template <class... Answer>
    bool IsAsking() const {
        return (IsOut(Answer::kIndex) || ...);
    }
    void RemoveOnClose(int messageBox) { m_questions.push_back(messageBox); }  // as with the questions of Ask
    void ReceiveGamePacket(ePACKET_ID protocol, const void* packet, const IPACKET_ERROR* error);
    void DispatchGameEvent(std::string_view eventID, const EventParam& param);
    void UpdateGameEvent(const EventIDs& eventIDs);
    std::string_view GetSfxIDInControl(const Component* control) const;  // "" when it makes no sound

protected:
    virtual const std::type_info& GuiManagerType() const = 0;
    virtual void OnControlEvent(Component& /*control*/, eControlEventType /*eventType*/) {}
    virtual void OnPlaySfx(Component& control, std::string_view sfxID);
    virtual void OnDispatchGameEvent(std::string_view /*eventID*/, const EventParam& /*param*/) {}
    virtual void OnUpdateGameEvent(const EventIDs& /*eventIDs*/) {}
    void ProcessPostOnClose(bool forced) override;
    void ProcessPreOnTerminate() override { TakeBackQuestions(); }

    // Controls: a button calls the method when it is clicked, any other control when it changes. Binding a method again
    // replaces the value that it gets.
    template <class Control, class D, class... Value>
    void BindControlEvent(const Ref<Control>& control, void (D::*method)(Value...),
                          std::type_identity_t<Value>... value) {
        if (control) BindControlEvent(*control, EventOf(*control), method, value...);
    }
    template <class D, class... Value>
    void BindControlEvent(Component& control, Event<void()>& list, void (D::*method)(Value...),
                          std::type_identity_t<Value>... value) {
        const Callable<void(Value...)> callback(static_cast<D*>(this), method);
        Bind(control, list, Callable<void()>(static_cast<D*>(this), reinterpret_cast<void (D::*)()>(method)),
             [callback, value...] { callback(value...); });
        BindControlToOnPlaySfx(control, list);
    }
    template <class Control>
    void BindControlEvent(const Ref<Control>& control, std::function<void()> call) {
        if (!control) return;
        Bind(*control, EventOf(*control), {}, std::move(call));
        BindControlToOnPlaySfx(*control, EventOf(*control));
    }
    template <class Control, class D, class... Value>
    void UnbindControlEvent(const Ref<Control>& control, void (D::*method)(Value...)) {
        if (control)
            Unbind(*control, EventOf(*control), {static_cast<D*>(this), reinterpret_cast<void (D::*)()>(method)});
    }
    void BindControlToOnPlaySfx(Component& control, Event<void()>& list, std::string_view sfxID = kClickSound);
    template <class Control>
    void BindControlToOnPlaySfx(const Ref<Control>& control, std::string_view sfxID) {  // instead of the click sound
        if (control) BindControlToOnPlaySfx(*control, EventOf(*control), sfxID);
    }
    void UnbindControlToOnPlaySfx(const Component& control) { m_sfxIDs.erase(control.slot()); }
    template <class Control>
    void BindHelp(const Ref<Control>& button, std::int64_t helpKind) {  // a row of CLIENT_HELP_POPUP_INFO
        BindControlEvent(button, &GUIDisplay::OpenHelp, helpKind);
    }

    // Sheets: the method gets the data of the row that raised the event; see UISheet.h. It may also take the number
    // that the row sent along, or no argument at all.
    template <class Sheet, class Kind, class D, class Data, class... Param>
    requires(sizeof...(Param) < 2) void BindSheetEvent(const Ref<Sheet>& sheet, Kind kind,
                                                       void (D::*method)(Data&, Param...)) {
        BindSheetNotice(sheet, kind, [this, method](const auto& notice) {
            auto* data = notice.template As<std::remove_const_t<Data>>();
            if (data) (static_cast<D*>(this)->*method)(*data, Param(notice.param)...);
        });
    }
    template <class Sheet, class Kind, class D>
    void BindSheetEvent(const Ref<Sheet>& sheet, Kind kind, void (D::*method)()) {
        BindSheetNotice(sheet, kind, [this, method](const auto&) { (static_cast<D*>(this)->*method)(); });
    }

    // Game events: the method is called at once, with the event's data. The data's type tells the event's id, unless
    // several events share the type.
    template <class D, class Data>
    void ReceiveGameEvent(void (D::*method)(const Data&)) {
        ReceiveGameEvent(Data::ID, method);
    }
    template <class D, class Data>
    void ReceiveGameEvent(std::string_view eventID, void (D::*method)(const Data&)) {
        AddEventReceiver<Data>(eventID, {static_cast<D*>(this), method});
    }
    template <class D>
    void ReceiveGameEvent(std::string_view eventID, void (D::*method)()) {
        AddEventReceiver(eventID, {static_cast<D*>(this), method});
    }
    // Registers a method that draws the window or a part of it. It runs when the window opens or is opened again, after
    // each login, when the language changes, and after any of these events, but not more than once a frame for them. So
    // it must not choose anything for the player: that belongs in OnOpened, or in the method for TakeParam.
    template <class D>
    void Draws(void (D::*method)(), std::initializer_list<std::string_view> eventIDs = {}) {
        m_parts.emplace_back(static_cast<D*>(this), method);
        if (eventIDs.size() > 0) RefreshOn(eventIDs, method);
    }
    // Like Draws, but the method runs only after the events: for reactions other than drawing.
    template <class D>
    void RefreshOn(std::initializer_list<std::string_view> eventIDs, void (D::*method)()) {
        m_refreshers.push_back({EventIDs(eventIDs.begin(), eventIDs.end()), {static_cast<D*>(this), method}});
    }
    // Registers a method that requests what the window shows. It runs when the window opens or gets another parameter,
    // and after each login: the answer may have been lost with the connection.
    template <class D>
    void Asks(void (D::*method)()) {
        m_requests.emplace_back(static_cast<D*>(this), method);
        RefreshOn({ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE}, method);
    }
    // Closes the display after any of these events, because what it shows is gone.
    void CloseOn(std::initializer_list<std::string_view> eventIDs) { RefreshOn(eventIDs, &GUIDisplay::CloseItself); }
    void ReceiveDispatchedEvents(std::initializer_list<std::string_view> eventIDs);  // handled by OnDispatchGameEvent
    void ReceiveUpdatedEvents(std::initializer_list<std::string_view> eventIDs);     // handled by OnUpdateGameEvent

    // Server messages: the method's parameter tells which. A method with a second parameter is also called for errors.
    template <class D, class Message>
    void ReceivePacket(void (D::*method)(const Message&)) {
        AddPacketReceiver<Message>({static_cast<D*>(this), method});
    }
    template <class D, class Message>
    void ReceivePacket(void (D::*method)(const Message*, const IPACKET_ERROR*)) {
        AddPacketReceiver<Message>({static_cast<D*>(this), method});
    }
    // Like ReceivePacket, but only for answers to what the window has requested by AskOnce since it opened. Answers to
    // an earlier opening, or to somebody else, are about something that the window no longer shows.
    template <class D, class Message>
    void ReceiveAnswer(void (D::*method)(const Message&)) {
        const Callable<void(const Message&)> receiver(static_cast<D*>(this), method);
        AddPacketReceiver(Message::kIndex, [this, receiver](const void* packet, const IPACKET_ERROR*) {
            if (packet && IsOwnAnswer()) receiver(*static_cast<const Message*>(packet));
        });
    }
    template <class D, class Message>
    void ReceiveAnswer(void (D::*method)(const Message*, const IPACKET_ERROR*)) {
        const Callable<void(const Message*, const IPACKET_ERROR*)> receiver(static_cast<D*>(this), method);
        AddPacketReceiver(Message::kIndex, [this, receiver](const void* packet, const IPACKET_ERROR* error) {
            if (IsOwnAnswer()) receiver(static_cast<const Message*>(packet), error);
        });
    }
    bool IsOwnAnswer() const;  // the same question in a method that receives an event of the answer's handler

    // Sends a request, unless an earlier one still waits for its answer. Returns whether it was sent.
    //     AskOnce<proto::GS_MAIL_DELETE_ACK>(SendHandle::SendGS_MAIL_DELETE_REQ, m_mailID);
    // The wait ends with an answer or error, after 40 seconds, with a lost connection, or when the display closes. What
    // costs the player something must not leave twice even then, so it is also listed in NetGameRules.cpp. If other
    // requests must not overlap with this one, name their answers, too:
    //     AskOnce<proto::GS_PASS_REWARD_ALL_ACK, proto::GS_PASS_REWARD_ACK>(SendHandle::SendGS_PASS_REWARD_ALL_REQ,
    //     id);
    template <class Answer, class... Other, class... Value>
    bool AskOnce(bool (*send)(Value...), std::type_identity_t<Value>... values) {
        return AskOnce<Answer, Other...>([&] { return send(values...); });
    }
    template <class Answer, class... Other, std::predicate Send>
    bool AskOnce(const Send& send) {
        return SendOnce({Answer::kIndex, {}}, {Other::kIndex...}, send);
    }
    // The same for one row of many. Other rows may be asked for meanwhile, but not all of them by AskOnce.
    //     AskOnceFor<proto::GS_GUILD_HELP_MEMBER_ACK>(task, SendHandle::SendGS_GUILD_HELP_MEMBER_REQ, {task});
    template <class Answer, class... Other, class... Value>
    bool AskOnceFor(std::uint64_t row, bool (*send)(Value...), std::type_identity_t<Value>... values) {
        return AskOnceFor<Answer, Other...>(row, [&] { return send(values...); });
    }
    template <class Answer, class... Other, std::predicate Send>
    bool AskOnceFor(std::uint64_t row, const Send& send) {
        return SendOnce({Answer::kIndex, row}, {Other::kIndex...}, send);
    }

    // Asks the player a question, and calls the method with these values if the answer is yes. Closing the display
    // removes the question.
    //     Ask(question, &GUI_X::OnLeave);
    //     Ask(title, question, &GUI_X::SendHome, march);
    template <class D, class... Value>
    void Ask(const std::string& question, void (D::*yes)(Value...), std::type_identity_t<Value>... value) {
        Ask("", question, yes, value...);
    }
    template <class D, class... Value>
    void Ask(const std::string& title, const std::string& question, void (D::*yes)(Value...),
             std::type_identity_t<Value>... value) {
        AskPlayer(title, question, {*this, [this, yes, value...] { (static_cast<D*>(this)->*yes)(value...); }});
    }
    // The same before a payment, with a "don't ask again" box for all payments in gold, or for all in resources. Hand
    // over what the question is about, such as the price: it may have changed before the player answers.
    enum class PaidWith { Gold, Resources };
    template <class D, class... Value>
    void AskToPay(PaidWith means, const std::string& question, void (D::*yes)(Value...),
                  std::type_identity_t<Value>... value) {
        AskToPay(means, question,
                 Callable<void()>(*this, [this, yes, value...] { (static_cast<D*>(this)->*yes)(value...); }));
    }

    template <class D>
    void Every(std::chrono::milliseconds period, void (D::*method)()) {
        m_ticks.push_back({std::chrono::duration<double>(period).count(), {static_cast<D*>(this), method}});
    }
    void ProcessPostOnOpen() override;

private:
    friend class WindowPart;
    struct Binding {
        std::uint32_t control;
        const Event<void()>* list;
        Callable<void()> method;  // the bound method, whatever value it gets
        Callable<void()> bound;
    };
    struct Tick {
        double seconds;
        Callable<void()> run;
    };
    struct Asked {
        std::uint16_t answer;
        std::optional<std::uint64_t> row;  // none: the request is for all rows
        int request = 0;                   // its number in the session
    };
    struct Refresher {
        EventIDs eventIDs;
        Callable<void()> run;
    };
    struct EventReceiver {
        std::string eventID;
        std::function<void(const EventParam&)> run;
    };

    template <class Control>
    static Event<void()>& EventOf(Control& control) {
        if constexpr (requires { control.onChange; }) {  // first, because radio and toggle buttons have onClick, too
            return control.onChange;
        } else if constexpr (requires { control.onClick; }) {
            return control.onClick;
        } else {
            return control.onFinished;
        }
    }
    void Bind(Component& control, Event<void()>& list, const Callable<void()>& method, std::function<void()> call);
    template <class Sheet, class Kind, class Call>
    void BindSheetNotice(const Ref<Sheet>& sheet, Kind kind, Call call) {
        if (!sheet) return;
        sheet->onEvent[kind].add({*this, [this, call](const auto& notice) {
                                      if (IsOpened()) Step("a row", [&] { call(notice); });
                                  }});
    }
    void Unbind(const Component& control, Event<void()>& list, const Callable<void()>& method);
    void BindDefaultControlEvent(Component& control, Event<void()>& list);
    void OnDefaultControlEvent(Component& control);
    template <class Data>
    void AddEventReceiver(std::string_view eventID, const Callable<void(const Data&)>& receiver) {
        m_eventReceivers.push_back({std::string(eventID), [this, receiver](const EventParam& param) {
                                        if (const Data* const data = param.As<Data>()) return receiver(*data);
                                        log(describe() + " waits for a " + plainName(typeid(Data)) + " in vain");
                                    }});
    }
    void AddEventReceiver(std::string_view eventID, const Callable<void()>& receiver) {
        m_eventReceivers.push_back({std::string(eventID), [receiver](const EventParam&) { receiver(); }});
    }
    using PacketReceiver = std::function<void(const void* packet, const IPACKET_ERROR* error)>;
    template <class Message>
    void AddPacketReceiver(const Callable<void(const Message&)>& receiver) {
        AddPacketReceiver(Message::kIndex, [receiver](const void* packet, const IPACKET_ERROR*) {
            if (packet) receiver(*static_cast<const Message*>(packet));
        });
    }
    template <class Message>
    void AddPacketReceiver(const Callable<void(const Message*, const IPACKET_ERROR*)>& receiver) {
        AddPacketReceiver(Message::kIndex, [receiver](const void* packet, const IPACKET_ERROR* error) {
            receiver(static_cast<const Message*>(packet), error);
        });
    }
    void AddPacketReceiver(std::uint16_t record, PacketReceiver receiver);
    bool IsOut(std::uint16_t answer) const;
    bool SendOnce(Asked asked, std::initializer_list<std::uint16_t> others, const std::function<bool()>& send);
    static bool CheckHandled(std::uint16_t record);  // false, with an error in the log: the answer has no handler
    void AskPlayer(const std::string& title, const std::string& question, const Callable<void()>& yes);
    void AskToPay(PaidWith means, const std::string& question, const Callable<void()>& yes);
    std::function<void(const MessageBoxDefine::Feedback&)> OnYes(const Callable<void()>& yes);
    void OpenHelp(std::int64_t kind);
    void TakeBackQuestions();
    void CloseItself() { Close(); }
    Routine Repeat(Tick tick);

    std::vector<Binding> m_bindings;
    std::map<std::uint32_t, std::string> m_sfxIDs;  // by the control's slot
    std::vector<EventReceiver> m_eventReceivers;
    std::vector<Refresher> m_refreshers;
    EventIDs m_dispatchEventIDs, m_updateEventIDs;
    std::multimap<std::uint16_t, PacketReceiver> m_packetReceivers;  // of the window and its parts
    std::vector<Asked> m_asked;                                      // by AskOnce; may hold some that are answered
    std::vector<int> m_questions;                                    // message boxes that ask the player
    std::vector<Tick> m_ticks;
};

}  // namespace game
