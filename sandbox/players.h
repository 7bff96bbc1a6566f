// All players: their sessions, and the file that keeps them. For the data of one player see data/player.h.
#pragma once
#include <map>
#include "sandbox/data/player.h"

namespace sandbox {

// By their pid. A reference to one lasts as long as the command that asked for it.
std::map<int, Value>& players();

// A player who has logged in has a session: PHPSESSID in commands, "session" on the lines of fights and
// matches. Null if it is over; sessions end with the sandbox.
Value* playerOf(std::string_view session);
Value* playerOf(int pid);
Value& addPlayer(std::string_view how);  // "new", "advanced"
inline std::string newcomers = "new";    // how new accounts begin
inline bool development = false;         // commands may name a player instead of a session
void openSession(const std::string& session, int pid);
void closeSessions(int pid);
bool isOnline(int pid);  // has asked for something in the last minutes

// Reads the players of an earlier sandbox, and keeps all changes from now on.
void keepPlayers(const std::string& path);
bool savePlayers();  // false: it cannot be written. Costs nothing if nothing has changed since the last time

}  // namespace sandbox
