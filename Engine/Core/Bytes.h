#pragma once

#include <string>

// Raw bytes, such as a file, a reply or a key. A string, because the libraries that we use take and return strings.
using Bytes = std::string;
