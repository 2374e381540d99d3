#pragma once

namespace Kvd::Mvvm {

// The lengths of items that stand in a row. To resize one, to learn where it begins or which one stands at a place
// takes a few steps, however many there are.
class LengthSums {
public:
    int32_t Count() const { return std::ssize(_lengths); }
    float operator[](int32_t index) const { return _lengths[index]; }

    void Insert(int32_t index, float length);
    void Remove(int32_t index);
    void Resize(int32_t index, float length);
    void Clear();

    // The length of all items before this one.
    double Before(int32_t index) const;
    // How many items end before this place or there, with this much room behind each.
    int32_t CountBefore(double position, float spacing) const;

private:
    // A Fenwick tree: the number i has the sum of the last i & -i items before i.
    const std::vector<double>& Sums() const;

    std::vector<float> _lengths;
    mutable std::vector<double> _sums;
    mutable bool _isOld = false;
};

} // namespace Kvd::Mvvm
