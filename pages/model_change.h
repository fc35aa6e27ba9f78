// A universal queue got another printer model: other pages, other settings.
#pragma once

class CPage;

// Before the user applies, the configurator shows the picked model. Afterwards the queue itself is
// switched. `recreate` builds the pages of the open sheet again, the calling one included. False
// when that failed or when the queue kept its model.
bool ChangeModelAndRecreatePages(CPage& page, bool applied, bool recreate);
