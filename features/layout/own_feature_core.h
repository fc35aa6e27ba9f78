// Features of the driver's own that belong to a public one, such as the border of several pages a
// side.
#pragma once

#include "printticket/ps_nodes.h"

// They stand inside the public one; or beside it, for printers with a namespace of their own.
void AppendOwnFeature(IConfigurator* configurator, const CPSFeature& owner,
                      const CPSFeature& feature);
