#include "Bindings/LengthSums.h"

namespace Kvd::Mvvm {

void LengthSums::Insert(int32_t index, float length) {
    _lengths.insert(_lengths.begin() + index, length);
    _isOld = true;
}

void LengthSums::Remove(int32_t index) {
    _lengths.erase(_lengths.begin() + index);
    _isOld = true;
}

void LengthSums::Clear() {
    _lengths.clear();
    _isOld = true;
}

void LengthSums::Resize(int32_t index, float length) {
    const double change = double(length) - std::exchange(_lengths[index], length);
    if (_isOld || change == 0) return;
    for (size_t i = index + 1; i < _sums.size(); i += i & -i) _sums[i] += change;
}

const std::vector<double>& LengthSums::Sums() const {
    if (!std::exchange(_isOld, false)) return _sums;
    _sums.assign(_lengths.size() + 1, 0);
    for (size_t i = 1; i < _sums.size(); i++) {
        _sums[i] += _lengths[i - 1];
        if (const size_t next = i + (i & -i); next < _sums.size()) _sums[next] += _sums[i];
    }
    return _sums;
}

double LengthSums::Before(int32_t index) const {
    const std::vector<double>& sums = Sums();
    double sum = 0;
    for (size_t i = index; i > 0; i -= i & -i) sum += sums[i];
    return sum;
}

int32_t LengthSums::CountBefore(double position, float spacing) const {
    const std::vector<double>& sums = Sums();
    size_t count = 0;
    for (size_t step = std::bit_floor(_lengths.size()); step > 0; step /= 2) {
        if (count + step > _lengths.size()) continue;
        const double length = sums[count + step] + double(step) * spacing;
        if (length > position) continue;
        position -= length;
        count += step;
    }
    return count;
}

} // namespace Kvd::Mvvm
