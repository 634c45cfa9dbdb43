// How the connection to the game server stands, as its events tell.
#pragma once
#include "engine/WebSocket.h"

namespace game {

using WebSocketStates = engine::SocketState;
enum class EnumPingState { Normal, Worse, Worst };

}  // namespace game
