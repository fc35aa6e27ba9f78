#include "core/numbered_list.h"

#include "core/log.h"
#include "platform/types/result_codes.h"

namespace {

bool Fail(const NumberedList& list, std::u16string_view step, LONG error) {
    LogLine(u"WriteNumberedList - %s: can't %s, error %d", list.name, step, error);
    return false;
}

}  // namespace

bool WriteNumberedList(const NumberedList& list) {
    int number = list.first;
    for (; number < list.first + list.size; ++number)
        if (const LONG error = list.write(number)) return Fail(list, u"write a value", error);
    if (list.writeCount)
        if (const LONG error = list.writeCount()) return Fail(list, u"write the count", error);

    LONG error = ERROR_SUCCESS;
    while (error == ERROR_SUCCESS) error = list.remove(number++);
    return error == ERROR_FILE_NOT_FOUND || Fail(list, u"delete an old value", error);
}
