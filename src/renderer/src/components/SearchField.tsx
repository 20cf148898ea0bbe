import { SearchIcon } from './icons';
import styles from './SearchField.module.css';
import { TextField } from './TextField';

interface SearchFieldProps {
  value: string;
  onChange: (text: string) => void;
  placeholder: string;
  className?: string;
}

/** Finds as one types; Escape empties it. */
export function SearchField({ placeholder, className = '', ...rest }: SearchFieldProps) {
  return (
    <div className={`${styles.search} ${className}`}>
      <SearchIcon size={16} />
      <TextField {...rest} type="search" placeholder={placeholder} aria-label={placeholder} />
    </div>
  );
}
