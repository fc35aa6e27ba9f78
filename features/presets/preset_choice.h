// Gives a page the settings of a preset. One whose job needs a password of the user's own asks for
// it first, so that a page never holds a secret job without one.
#pragma once

class CPage;
class CPreset;

// Its job is a private one or meant for a secure box.
bool HasSecretJob(CPage& page, CPreset& preset);
// Choosing it asks for the details of that job.
bool AsksForJobDetails(CPage& page, CPreset& preset);

// Selects and loads the preset at this place of the sheet's list. Where it asks and the user gives
// no password, the last-used preset is taken, or nothing when that one would have to ask too.
void ChoosePreset(CPage& page, int index);
// The same for a secret job whose details the user wants to change.
void EditSecurePrintDetails(CPage& page, int index);
