#pragma once

#include "base/byte_reader.h"
#include "base/byte_writer.h"

/// Records, resources and packed game data are read and written through the same streams as messages.
using DataReader = ByteReader;
using DataWriter = ByteWriter;
