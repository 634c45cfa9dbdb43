// What goes on at the login beside the works of the start, which wait for it. StartCoWorker keeps the marks.
//     LoginMarks::Set(LoginMark::PublisherWindow);
#pragma once

namespace game {

enum class LoginMark {
    PublisherWindow,  // one of the publisher's is open, or of the phone's game service
    Background        // a login that the player doesn't see
};

}  // namespace game

namespace game::LoginMarks {

void Set(LoginMark mark);
void Remove(LoginMark mark);
bool IsSet(LoginMark mark);

}  // namespace game::LoginMarks
