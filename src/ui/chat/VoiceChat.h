// Where the players of a channel would talk. There is no service for it, so its panels stay hidden; what its settings
// are called is told here for the day when there is one.
#pragma once
#include "ui/sheets/UISheet.h"

namespace game {

struct VoiceChat {
    enum class Setting { Listen, Speak, Music, Effects, Reconnect, Device };
    class SettingBlock : public UISheetBlock<Setting> {
    public:
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_Desc{"lbl_Desc"};

    protected:
        void OnUpdatedBlock(const Setting& setting) override;
    };
    Bound<SceneObject> goVoiceChat{"goVoiceChat"}, go_VoiceChatPopup{"go_VoiceChatPopup"},
        go_VoiceChatConfigPopup{"go_VoiceChatConfigPopup"};
    Bound<UISheet> sheet_VoiceChatConfig{"go_VoiceChatConfigPopup/sheet_VoiceChatConfig"};

    void Hide() const;
};

}  // namespace game
