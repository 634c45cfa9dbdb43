/*
 * Switches the voice panels and passes voice events on to the list of speakers. It also labels the
 * rows of the settings list, whose texts come from a table indexed by the setting.
 */
#include "ui/chat/VoiceChat.h"

#include "data/shown/LocalizedText.h"
#include "events/UIEvents.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void VoiceChat::Hide() const {
    for (const auto* const panel : {&goVoiceChat, &go_VoiceChatPopup, &go_VoiceChatConfigPopup})
        (*panel)->setActive(false);
}
void VoiceChat::OnLost() const {
    go_VoiceReconnect->setActive(true);
    go_VoiceChatConfigPopup->setActive(false);
    sheetVoiceChat->ClearAllItems();
}
void VoiceChat::OnSpeech(const UI_VOICECHAT_SPEECH_DETECTED& speech) const {
    for (Speaker* const speaker : sheetVoiceChat->GetAllItemDatas<Speaker>()) {
        // Speakers are matched by name alone, so if two rows have the same name, both change.
        if (speaker->name == speech.userName) speaker->isSpeaking = speech.isSpeaking;
    }
    // The flags were changed in place through pointers into the sheet's data, so the sheet must be
    // told to update its blocks.
    sheetVoiceChat->UpdateItemsInViewport();
}
void VoiceChat::OnPermissionDenied() {
    ToastMessage::Show(Util::Text("COMMON_UI_POPUP_VOICE_CHAT_AUTHORITY"));
}
void VoiceChat::SettingBlock::OnUpdatedBlock(const Setting& setting) {
    struct Look {
        std::string_view title, desc;
    };
    // Must keep the order of the Setting enum, whose value is the index: Music is 2 and gets the
    // BGM title. A setting added there needs an entry here, or the lookup reads past the end.
    static constexpr Look kLooks[] = {
        {"COMMON_UI_OPTION_VOICE_CHAT_HEADSET", ""},
        {"COMMON_UI_OPTION_VOICE_CHAT_MIKE", "COMMON_UI_OPTION_VOICE_CHAT_MIKE"},
        {"COMMON_UI_SETTING_BGM", ""},
        {"COMMON_UI_SETTING_SFX", ""},
        {"COMMON_UI_POPUP_VOICE_CHAT", "COMMON_UI_POPUP_VOICE_CHAT_AUTO_PREPARATIONS"},
        {"COMMON_UI_POPUP_VOICE_CHAT_SELECT_EQUIPMENT", ""},
    };
    const Look& look = kLooks[static_cast<std::size_t>(setting)];
    lbl_Title->text = Util::Text(look.title);
    lbl_Desc->text = look.desc.empty() ? "" : Util::Text(look.desc);
}

}  // namespace game
