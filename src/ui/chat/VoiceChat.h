// The panels for voice chat in a channel. They stay hidden, since there is no voice service. A service would raise the
// events that are handled here, and fill both lists.
#pragma once
#include "ui/sheets/UISheet.h"

namespace game {
struct UI_VOICECHAT_SPEECH_DETECTED;

struct VoiceChat {
    enum class Setting { Listen, Speak, Music, Effects, Reconnect, Device };
    class SettingBlock : public UISheetBlock<Setting> {
    public:
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_Desc{"lbl_Desc"};

    protected:
        void OnUpdatedBlock(const Setting& setting) override;
    };
    struct Speaker {
        std::string name;
        bool isSpeaking = false;
    };
    class SpeakerBlock : public UISheetBlock<Speaker> {
    public:
        Bound<Label> lbl_Name{"lbl_Name"};

    protected:
        void OnUpdatedBlock(const Speaker& speaker) override { lbl_Name->text = speaker.name; }
    };
    Bound<SceneObject> goVoiceChat{"goVoiceChat"}, go_VoiceChatPopup{"go_VoiceChatPopup"},
        go_VoiceReconnect{"go_VoiceChatPopup/go_VoiceReconnect"}, go_VoiceChatConfigPopup{"go_VoiceChatConfigPopup"};
    Bound<UISheet> sheetVoiceChat{"go_VoiceChatPopup/sheetVoiceChat"};
    Bound<UISheet> sheet_VoiceChatConfig{"go_VoiceChatConfigPopup/sheet_VoiceChatConfig"};

    void Hide() const;
    void OnLost() const;  // the connection was lost
    void OnSpeech(const UI_VOICECHAT_SPEECH_DETECTED& speech) const;
    static void OnPermissionDenied();
};

}  // namespace game
