#pragma once

#include <string>

// Raw bytes: a file, a reply, a key. A string, since that is what every library at our borders takes and gives.
using Bytes = std::string;
