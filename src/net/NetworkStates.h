// How the connection to the game server stands, as its events tell.
#pragma once

namespace game {

enum class WebSocketStates { Connecting, Open, Closing, Closed, Unknown };
enum class EnumPingState { Normal, Worse, Worst };

}  // namespace game
