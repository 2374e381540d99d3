house(USES Engine/Types LIBRARIES brotlidec brotlienc crypto pugixml z zip)
