// Draws every page of the open sheet to a PNG file.
#pragma once

#include <functional>
#include <string>

class ScriptedUser;

// Makes the folder, turns to one page after the other and names the files on standard error; then
// the rest is done.
void DrawPages(ScriptedUser& user, const std::string& folder, std::function<void()> rest);
