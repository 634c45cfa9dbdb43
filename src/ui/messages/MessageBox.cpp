#include "ui/messages/MessageBox.h"

#include <algorithm>

#include "core/QDebug.h"
#include "engine/Log.h"
#include "ui/messages/MessageBoxDisplay.h"

namespace game {

using namespace MessageBoxDefine;

struct Message {
    CreateSetting setting;
    OnMessageBoxFeedbackDelegate callback;
    int objectID;  // stays the same when the message is replaced
    int number;    // a new one for each message, also when it replaces another
    bool Absolute() const { return isAbsoluteMessage(setting.messageID); }
};

static std::vector<Message> s_messages;
static int s_lastNumber, s_shownNumber;  // s_shownNumber: 0 if no message is on screen
static Ref<MessageBoxDisplay> s_box;
static Callable<MessageBoxDisplay*(std::string_view)> s_creator;
static Feedback s_lastFeedback;

static auto HasID(std::string_view messageID) {
    return [=](const Message& message) { return !messageID.empty() && message.setting.messageID == messageID; };
}
static auto HasObjectID(int objectID) {
    return [=](const Message& message) { return message.objectID == objectID; };
}

// Whether a message asks the same. Ids of the system are shared by many questions, so there the text and the buttons
// must be the same, too: otherwise one would take the place of another, whose asker would wait for ever.
static auto Asks(const CreateSetting& question) {
    return [&question](const Message& message) {
        const CreateSetting& known = message.setting;
        const bool isShared = isInstantMessage(known.messageID) || isAbsoluteMessage(known.messageID);
        return HasID(question.messageID)(message) &&
               (!isShared || (known.message == question.message && known.buttonTitles == question.buttonTitles));
    };
}

int MessageBox::Show(Setting setting, Callback callback) {
    if (setting.guiID.empty() || setting.messageID.empty()) return OBJID_ERROR;
    const int number = ++s_lastNumber;
    const bool alone = !setting.duplicatable || isAbsoluteMessage(setting.messageID);
    const auto known = alone ? std::ranges::find_if(s_messages, Asks(setting)) : s_messages.end();
    if (known != s_messages.end() && known->Absolute()) return known->objectID;
    const int objectID = known == s_messages.end() ? number : known->objectID;
    Message message{std::move(setting), std::move(callback), objectID, number};
    known == s_messages.end() ? s_messages.push_back(std::move(message)) : void(*known = std::move(message));
    return objectID;
}

// Waiting messages

int MessageBox::Count() {
    return static_cast<int>(s_messages.size());
}
int MessageBox::Count(std::string_view messageID) {
    return static_cast<int>(std::ranges::count_if(s_messages, HasID(messageID)));
}
int MessageBox::Find(std::string_view messageID) {
    const auto found = std::ranges::find_if(s_messages, HasID(messageID));
    return found == s_messages.end() ? OBJID_ERROR : found->objectID;
}
bool MessageBox::Exists(int objectID) {
    return std::ranges::any_of(s_messages, HasObjectID(objectID));
}
void MessageBox::RemoveAll() {
    s_messages.clear();
}
int MessageBox::Remove(std::string_view messageID) {
    return static_cast<int>(std::erase_if(s_messages, HasID(messageID)));
}
bool MessageBox::Remove(int objectID) {
    return std::erase_if(s_messages, HasObjectID(objectID)) > 0;
}
void MessageBox::ChangeMessage(int objectID, const std::string& message) {
    const auto changed = std::ranges::find_if(s_messages, HasObjectID(objectID));
    if (changed == s_messages.end()) return;
    changed->setting.message = message;
    if (changed->number == s_shownNumber && s_box) s_box->OpenByManager(changed->setting);
}

// The box on screen

void MessageBox::Initialize(Callable<MessageBoxDisplay*(std::string_view)> creatorFunc) {
    if (!creatorFunc) return QDebug::LogError("[MessageBox:Initialize()] No Creator Func!!");
    s_creator = std::move(creatorFunc);
}
void MessageBox::Terminate() {
    s_messages.clear();
    onFeedback.clear();
    s_creator = {};
    s_box = nullptr;
    s_shownNumber = 0;
}

void MessageBox::UpdateMessages() {
    if (!s_creator) return;
    const auto top = std::ranges::max_element(
        s_messages, {}, [](const Message& message) { return std::pair(message.Absolute(), message.number); });
    if (top == s_messages.end()) {
        if (s_box) s_box->Close();
        s_box = nullptr;
        s_shownNumber = 0;
        return;
    }
    const CreateSetting setting = top->setting;  // a copy, since a box may answer at once
    if (top->number != s_shownNumber || !s_box) {
        s_shownNumber = top->number;
        if (!s_box || s_box->PrefabID() != setting.guiID) {
            if (s_box) s_box->Close();
            s_box = s_creator(setting.guiID);
        }
        if (s_box) s_box->OpenByManager(setting);
    }
    // Answers for a box that can't be made or has failed. Else the caller and the messages below would wait forever.
    if (s_shownNumber == 0 || (s_box && s_box->IsOpened())) return;
    QDebug::LogError("[MessageBox] No box shows {0}: {1}", setting.messageID, setting.message);
    const bool isNotice = setting.buttonTitles.size() == 1 && !setting.customStyleParameter;
    NotifyFromGUI(isNotice ? RESULT_OK : RESULT_CANCEL, true);
}

// Custom buttons, and those of the shop, report their number.
static int ResultOf(eStyle style, int buttonNo) {
    const bool cancels = (style == eStyle::Cancel && buttonNo == 1) || (style == eStyle::OkCancel && buttonNo == 2);
    return cancels ? RESULT_CANCEL : buttonNo;
}

void MessageBox::NotifyFromGUI(int buttonNo, bool touchSpace) {
    const auto shown = std::ranges::find(s_messages, s_shownNumber, &Message::number);
    if (shown == s_messages.end()) return;
    const Message answered = std::move(*shown);  // removed first, since a listener may ask the same question again
    s_messages.erase(shown);
    s_shownNumber = 0;
    const std::string& id = answered.setting.messageID;
    const int result = ResultOf(answered.setting.style, buttonNo);
    if (id == MSGID_NOTIFYONLY || result == RESULT_NONE) return;
    const Feedback feedback{id, answered.objectID, answered.setting.parameter, result, touchSpace};
    s_lastFeedback = feedback;
    if (!isInstantMessage(id)) onFeedback(feedback);
    engine::guarded("the answer to " + id, [&] { answered.callback(feedback); });
}

const Feedback& MessageBox::LastMessageFeedback() {
    return s_lastFeedback;
}

}  // namespace game
