// Marks what goes on during a login, which may be one that the player doesn't see while he plays. StartCoWorker keeps
// the marks.
//     LoginMarks::Set(LoginMark::PublisherWindow);
#pragma once

namespace game {

enum class LoginMark {
    PublisherWindow,  // a window of the publisher or of the phone's game service is open
    Background        // a login that the player doesn't see
};

}  // namespace game

namespace game::LoginMarks {

void Set(LoginMark mark);
void Remove(LoginMark mark);
bool IsSet(LoginMark mark);

}  // namespace game::LoginMarks
