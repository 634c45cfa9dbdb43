// The works of the start, which run side by side until each has removed itself.
#pragma once

namespace game {

class StartCoWorker {
public:
    enum eWork_Type {
        EventCorvaneUI = 16,               // a window of the platform is open
        EventBackgroundCorvaneLogin = 17,  // a login goes on behind the game
    };
    static void AddCoWork(eWork_Type type);
    static void RemoveCoWork(eWork_Type type);
};

}  // namespace game
