// The checksum with which a validated DEVMODE is stamped.
#pragma once

#include <cstddef>

#include "platform/types/basic_types.h"

// As RFC 1950 defines it.
DWORD Adler32(const void* bytes, std::size_t length);
