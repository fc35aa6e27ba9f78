// Draws what is on the screen to PNG files, and prints their names.
#pragma once

#include <string>

class ScriptedUser;

// Throws a StepProblem when the file can't be written.
void DrawActiveWindow(const std::string& file);

// Adds the steps that turn to one page of the open sheet after the other and draw it.
void DrawPages(ScriptedUser& user, const std::string& folder);
