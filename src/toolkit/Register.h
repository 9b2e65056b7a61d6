#pragma once

void RegisterToolkit();  // makes this folder's types known to files
