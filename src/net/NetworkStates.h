// States of the connection to the game server, as events report them.
#pragma once
#include "engine/WebSocket.h"

namespace game {

using WebSocketStates = engine::SocketState;
enum class EnumPingState { Normal, Worse, Worst };

}  // namespace game
