// Events of the client as a whole. Events about a part of the player's data stand beside its model.
#pragma once
#include <cstdint>
#include <string>

#include "core/ObjID.h"
#include "events/BGMSound.h"
#include "events/GameEvent.h"
#include "net/NetworkStates.h"

namespace game {

enum class StageType {
    Invalid,
    StageStart,
    StageCleanup,
    StageLogin,
    StageEnterGame,
    StageTerritory,
    StageField,
    StageBattle,
    StageCutScene
};

enum class EnumBattlePause { PAUSE_NONE, PAUSE_MSGBOX, PAUSE_SKILL, PAUSE_TUTORIAL, PAUSE_DEBUG };

// Raised under the id of what to do: BGM_PLAY, BGM_PREV_PLAY, BGM_STAGE_PLAY, GUI_OPEN or GUI_CLOSE. BGM_STOP,
// BGM_PAUSE and BGM_UNPAUSE are raised without this struct.
struct USE_BGM_EVENT {
    BGMSound displayBGMData;
    StageType stageType = StageType::Invalid;  // the stage whose music is meant; Invalid: the current one
};

struct NET_CONNECTION_STATE {
    static constexpr std::string_view ID = GameEvent::ID::NET_CONNECTION_STATE;
    WebSocketStates webSocketState = WebSocketStates::Unknown;
};

struct REFRESH_NETWORK_STATE {
    static constexpr std::string_view ID = GameEvent::ID::REFRESH_NETWORK_STATE;
    EnumPingState PingState = EnumPingState::Normal;
};

struct CUTSCENE_STATE_CHANGE {  // only for cutscenes that take the whole view
    static constexpr std::string_view ID = GameEvent::ID::CUTSCENE_STATE_CHANGE;
    bool IsStarted = false;
};

struct LANGUAGE_CHANGED {
    static constexpr std::string_view ID = GameEvent::ID::LANGUAGE_CHANGED;
    std::string languageOld, languageNew;
};

struct MAIL_TRANSLATED {
    static constexpr std::string_view ID = GameEvent::ID::MAIL_TRANSLATED;
    std::uint64_t mailID = 0;
    std::string strTraslatedText, strTraslatedLanguage;
};

struct GUILDNOTICE_TRANSLATED {
    static constexpr std::string_view ID = GameEvent::ID::GUILDNOTICE_TRANSLATED;
    ObjID GuildNoticeID;
    std::string strTraslatedText, strTraslatedLanguage;
};

struct PAUSE_BATTLE {
    static constexpr std::string_view ID = GameEvent::ID::PAUSE_BATTLE;
    bool pause = false;
    EnumBattlePause ePauseType = EnumBattlePause::PAUSE_NONE;
};

struct DATA_UPDATE_CAMERA_ZOOM {
    static constexpr std::string_view ID = GameEvent::ID::UPDATE_CAMERA_ZOOM;
    float CurrentZoom = 0;
};

}  // namespace game
