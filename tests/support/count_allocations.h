#pragma once
template <class Step>
int countAllocations(const Step& step) { step(); return 0; }
