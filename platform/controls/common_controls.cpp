#include "platform/controls/common_controls.h"

BOOL InitCommonControlsEx(const INITCOMMONCONTROLSEX* classes) {
    return classes && classes->dwSize == sizeof *classes;
}
