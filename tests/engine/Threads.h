// Tells whether the test's other threads still work, such as those of its servers and of the client's connections.
#pragma once

bool othersWork();     // whether one of them runs or waits for a processor, or a message is still on its way
void letOthersRest();  // returns once all of them wait, so that all messages have arrived

// Runs a frame of the client that depends only on what happened before it, however fast the machine is: the frame
// begins once all other threads wait, and what the game server answers meanwhile arrives after the frame.
void stepAlone(double seconds);
