/*
 * Queues short notices and brings them on screen one at a time. Show puts a toast into s_waiting
 * or merges it with an equal one; UpdateMessages, called in each frame, moves the next one to
 * s_current and opens it in a display made by s_creator. All state is static and shared by the
 * whole game. Toasts may be queued before Initialize, but they wait until there is a creator.
 */
#include "ui/messages/ToastMessage.h"

#include <algorithm>

#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/text/Text.h"
#include "data/shown/LocalizedText.h"
#include "engine/Frame.h"
#include "ui/messages/GUI_ToastMessageGadget.h"

namespace game {

static std::vector<ToastMessage::Data> s_waiting;
static std::optional<ToastMessage::Data> s_current;
static bool s_changed;  // s_current has changed since it was shown
static int s_lastObjectID, s_holds, s_ignores;
static Ref<GUI_ToastMessageGadget> s_display;
static Callable<GUI_ToastMessageGadget*(std::string_view)> s_creator;

int ToastMessage::Show(Data toast) {
    if (s_ignores > 0 || toast.Message.empty()) return OBJID_ERROR;
    if (toast.keepAliveTimeSec <= 0) toast.keepAliveTimeSec = CalcStringTime(toast.Message);
    // Counting starts at 1, as 0 is OBJID_ERROR. A toast that is merged below uses up a number
    // too, so the numbers can have gaps.
    toast.ObjectID = ++s_lastObjectID;
    // The style isn't compared: the same message with equal arguments counts as the same toast
    // even in another style.
    const auto same = [&](const Data& other) {
        return !toast.duplicatable && other.Message == toast.Message && other.Args == toast.Args;
    };
    // The toast on screen keeps its number but starts its time anew, and s_changed makes
    // UpdateMessages open it again with the new data.
    if (s_current && same(*s_current)) {
        toast.ObjectID = s_current->ObjectID;
        toast.TimeStamp = frame().realTime;
        s_current = std::move(toast);
        s_changed = true;
        return s_current->ObjectID;
    }
    const auto known = std::ranges::find_if(s_waiting, same);
    if (known == s_waiting.end()) return s_waiting.emplace_back(std::move(toast)).ObjectID;
    // Keeping the older number also keeps the toast's turn among those of equal priority.
    toast.ObjectID = known->ObjectID;
    *known = std::move(toast);
    return known->ObjectID;
}
int ToastMessage::Show(const std::string& message, std::string_view styleID, Argument arg) {
    return Show({.Message = message, .StyleID = std::string(styleID), .Args = std::move(arg)});
}
void PlayerMessage::Toast(const std::string& text) {
    ToastMessage::Show(text);
}
int ToastMessage::ShowFirst(const std::string& message, std::string_view styleID) {
    return Show({.Message = message, .StyleID = std::string(styleID), .Priority = true});
}
int ToastMessage::ShowWithIcon(const std::string& message, const std::string& IconSpriteKey) {
    return Show({.Message = message,
                 .StyleID = std::string(TOAST_ICON),
                 .Priority = true,
                 .Args = ArgumentDefault{IconSpriteKey}});
}
// The title is ignored when arguments are compared, so without duplicatable a second notice with
// the same message would replace the first.
int ToastMessage::ShowSiegeWar(const std::string& title, const std::string& message, bool priority) {
    return Show({.Message = message,
                 .StyleID = std::string(GUILD_SEIGE_WAR),
                 .Priority = priority,
                 .keepAliveTimeSec = 3,
                 .duplicatable = true,
                 .Args = ArgumentSiegeWar{title}});
}
int ToastMessage::ShowUnderConstruction() {
    return ShowFirst(Util::Text("COMMON_ERROR_NOTICE_IN_THE_MAKE"));
}
int ToastMessage::ShowErrorCode(int errCode, const std::string& message) {
    const std::string why = message.empty() ? Util::Text("COMMON_UI_ERROR_SERVER_REJECTED_WORK_REQUEST") : message;
    return ShowFirst(Util::TextFormat("COMMON_ERROR_CODE_1", errCode, why));
}
double ToastMessage::CalcStringTime(std::string_view text) {
    // Counts UTF-16 units rather than bytes, so that a Korean syllable counts once and not three
    // times. 100 units give 5 seconds; 40 would give 2 and are raised to 3.
    return std::max(TIME_MINIMUM_TO_READ, TIME_TO_READ_PER_CHARACTER * static_cast<double>(ToUtf16(text).size()));
}

// Waiting toasts

bool ToastMessage::Remove(int objectID) {
    // The display is left alone here; UpdateMessages closes it when the next toast comes up.
    if (s_current && s_current->ObjectID == objectID) {
        s_current.reset();
        return true;
    }
    return std::erase_if(s_waiting, [=](const Data& toast) { return toast.ObjectID == objectID; }) > 0;
}
void ToastMessage::RemoveAll() {
    s_current.reset();
    s_waiting.clear();
    if (s_display) s_display->Close();
}
bool ToastMessage::Exists(int objectID) {
    return (s_current && s_current->ObjectID == objectID) ||
           std::ranges::find(s_waiting, objectID, &Data::ObjectID) != s_waiting.end();
}
int ToastMessage::Count() {
    return static_cast<int>(s_waiting.size());
}

static void Change(int& counter, bool more) {
    // Stops at 0, so a surplus call with false doesn't cancel a later one with true.
    counter = std::max(counter + (more ? 1 : -1), 0);
}
bool ToastMessage::HoldMessage() {
    return s_holds > 0;
}
void ToastMessage::SetHoldMessage(bool hold) {
    Change(s_holds, hold);
}
void ToastMessage::ResetHoldMessage() {
    s_holds = 0;
}
bool ToastMessage::IgnoreMessage() {
    return s_ignores > 0;
}
void ToastMessage::SetIgnoreMessage(bool ignore) {
    Change(s_ignores, ignore);
}
void ToastMessage::ResetIgnoreMessage() {
    s_ignores = 0;
}

// The toast on screen

void ToastMessage::Initialize(Callable<GUI_ToastMessageGadget*(std::string_view)> creatorFunc) {
    if (!creatorFunc) return QDebug::LogError("[MessageToast:Initialize()] No Creator Func!!");
    s_creator = std::move(creatorFunc);
}
// s_lastObjectID goes on counting, so a number kept from before doesn't match a later toast.
void ToastMessage::Terminate() {
    s_current.reset();
    s_waiting.clear();
    s_display = nullptr;
    s_creator = {};
    s_holds = s_ignores = 0;
}

void ToastMessage::UpdateMessages() {
    if (!s_creator) return;
    const double now = frame().realTime;
    if (s_current && now - s_current->TimeStamp < s_current->keepAliveTimeSec) {
        // The flag is cleared even if there is no display, so a change is handled once.
        if (std::exchange(s_changed, false) && s_display) s_display->OpenByManager(*s_current);
        return;
    }
    s_current.reset();
    // Holding or ignoring doesn't cut short the toast on screen; it runs out its time, and the
    // next one stays in the queue.
    if (s_waiting.empty() || s_holds > 0 || s_ignores > 0) return;
    // Priority wins first, then the lowest number, hence the minus sign. With 4 plain and 5 and 6
    // of priority, the order is 5, 6, 4.
    const auto next = std::ranges::max_element(
        s_waiting, {}, [](const Data& toast) { return std::pair(toast.Priority, -toast.ObjectID); });
    s_current = std::move(*next);
    s_waiting.erase(next);
    // The time starts now and not in Show, so waiting doesn't shorten a toast's stay.
    s_current->TimeStamp = now;
    s_changed = false;
    if (s_display) s_display->Close();
    s_display = s_creator(s_current->StyleID);
    if (s_display) s_display->OpenByManager(*s_current);
}
void ToastMessage::NotifyFromGUI(int finishedObjectID) {
    // Goes by number, so a late report about an earlier toast doesn't remove the one that has
    // replaced it.
    if (s_current) Remove(finishedObjectID);
}

}  // namespace game
